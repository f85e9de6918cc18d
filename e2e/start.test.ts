import { openPhone } from './student';

test('the app opens, and opens again without a network', async () => {
  const phone = await openPhone();
  const page = await phone.newPage();
  await page.goto('/');
  await page.getByText('Quillora').first().waitFor();
  await page.evaluate(() => navigator.serviceWorker.ready);
  await phone.setOffline(true);
  await page.reload();
  await page.getByText('Quillora').first().waitFor();
});
