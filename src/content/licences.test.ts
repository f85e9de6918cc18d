import { dependencies } from '../../package.json';
import licences from './licences.json';

test('every library of the app stands there with its terms: `node scripts/licences.mjs` writes them down', () => {
  const named = new Set(licences.filter(({ terms }) => terms.length > 500).flatMap(({ packages }) => packages));
  expect(Object.keys(dependencies).filter((name) => !named.has(name))).toEqual([]);
});
