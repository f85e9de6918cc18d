import { reloadAppAsync } from 'expo';

export async function startAnew(): Promise<never> {
  await reloadAppAsync();
  return new Promise(() => {});
}
