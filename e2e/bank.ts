import type { Page } from 'playwright-core';
import { contentBankBlocks } from '../src/content/questions';

export const bank = contentBankBlocks.flatMap(({ questions }) => questions);
export type BankQuestion = (typeof bank)[number];

export async function questionOn(page: Page): Promise<BankQuestion> {
  const text = (await page.getByRole('main').last().textContent()) ?? '';
  const shown = text.replaceAll('\u00A0', ' ').replaceAll('\u2060', ''); // Both keep formulas on one line.
  const question = bank.find(({ prompt }) => shown.includes(prompt));
  if (!question) throw new Error(`No question of the bank in: ${shown}`);
  return question;
}
