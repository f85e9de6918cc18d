import { inlineSegments } from './richText';

const shown = (text: string) =>
  inlineSegments(text).map((segment) => (segment.type === 'math' ? `<${segment.latex}>` : segment.value));

test.each([
  ['plain text', ['plain text']],
  ['', ['']],
  ['$a$ y $$b\n+1$$', ['<a>', ' y ', '<b\n+1>']],
  ['\\(x\\) o \\[y\\]', ['<x>', ' o ', '<y>']],
  ['uno $ dos\ntres $ cuatro', ['uno $ dos\ntres $ cuatro']],
])('the text %j is split into %j', (text, segments) => expect(shown(text)).toEqual(segments));

test.each(['Paga $1.200 por viaje y $3.400 al mes.', 'Cuesta $500, baja a $400 y termina en $300 más IVA.'])(
  'shows the prices of %j as written',
  (text) => expect(shown(text)).toEqual([text]),
);

test.each(['$2x+1$', '$5$', '$ x $'])('%s stays a formula', (text) =>
  expect(shown(`Sea ${text}.`)).toEqual(['Sea ', `<${text.slice(1, -1)}>`, '.']),
);
