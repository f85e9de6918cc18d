import type { Page } from 'playwright-core';
import { contentBankBlocks } from '../src/content/questions';

const bank = contentBankBlocks.flatMap(({ questions }) => questions);

/** The question of the bank that stands on the screen, with the place of its right alternative. */
export async function shownQuestion(page: Page) {
  const text = (await page.getByRole('main').last().textContent()) ?? '';
  const shown = text.replaceAll('\u00A0', ' ');
  const question = bank.find(({ prompt }) => shown.includes(prompt));
  if (!question) throw new Error(`No question of the bank in: ${shown}`);
  return { ...question, right: question.alternatives.findIndex(({ id }) => id === question.correctAlternativeId) };
}
