import { openPhone } from './student';

test('the way to the first screen carries neither the questions, the careers nor Firebase', async () => {
  const { request } = await openPhone();
  const textOf = async (path: string) => (await request.get(path)).text();
  // As the page is served: once it is open, it soon fetches more.
  const addresses = [...(await textOf('/')).matchAll(/<script src="([^"]+)"/g)].map(([, address]) => String(address));
  const code = (await Promise.all(addresses.map(textOf))).join('\n');
  expect(code).toContain('Preparando Quillora');
  for (const trace of ['editorial-quillora-ai-draft', 'OBSTETRICIA Y PUERICULTURA', '@firebase/app'])
    expect([trace, code.includes(trace)]).toEqual([trace, false]);
});
