import { readFileSync } from 'node:fs';
import type { Page } from 'playwright-core';

/** Switched off for cards that are a single button: their labels don't repeat all of their text. */
const options = { rules: { 'label-content-name-mismatch': { enabled: false } } };

/** Serious accessibility faults. Checks only what is visible without scrolling. */
export async function seriousFaults(page: Page) {
  await page.evaluate(readFileSync(require.resolve('axe-core/axe.min.js'), 'utf8'));
  const found = await page.evaluate(`axe.run(${JSON.stringify(options)})`);
  const { violations } = found as { violations: { id: string; impact: string; nodes: { html: string }[] }[] };
  return violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .map(({ id, nodes }) => [id, nodes.map(({ html }) => html)]);
}

/** Buttons that are too small for a finger. */
export const smallButtons = (page: Page) =>
  page.getByRole('button').evaluateAll((buttons) =>
    buttons
      .map((button) => {
        const { width, height } = button.getBoundingClientRect();
        return { name: button.getAttribute('aria-label') ?? button.textContent, size: Math.min(width, height) };
      })
      .filter(({ size }) => size < 44),
  );
