import { openApp } from './student';

test('the way to the first screen carries neither the questions, the careers nor Firebase', async () => {
  const page = await openApp();
  const addresses = await page
    .locator('script[src]')
    .evaluateAll((scripts) => scripts.map((one) => one.getAttribute('src')));
  const files = await Promise.all(addresses.map((address) => page.request.get(String(address))));
  const code = (await Promise.all(files.map((file) => file.text()))).join('\n');
  expect(code).toContain('Preparando Quillora');
  for (const trace of ['editorial-quillora-ai-draft', 'OBSTETRICIA Y PUERICULTURA', '@firebase/app'])
    expect([trace, code.includes(trace)]).toEqual([trace, false]);
});
