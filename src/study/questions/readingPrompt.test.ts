import { parseStructuredReadingPrompt } from './readingPrompt';

const parse = (text: string) => parseStructuredReadingPrompt([{ type: 'paragraph', text }]);

const parsed = { title: 'El faro', paragraphs: ['Luz.'], question: '¿Qué alumbra?' };

test.each([
  ['the usual form is parsed', 'TEXTO: "El faro"\n\nLuz.\n\nPREGUNTA: ¿Qué alumbra?', parsed],
  [
    'other cases, quotes and line ends is parsed',
    'texto: “El faro”\r\n\r\nLuz.\r\n\r\npregunta: ¿Qué alumbra?',
    parsed,
  ],
  [
    'several paragraphs and lines is parsed',
    'TEXTO: "El faro"\n\nUno\ndos\n\nTres\n\nPREGUNTA: ¿Qué?\n\nPREGUNTA: ¿Y?',
    { title: 'El faro', paragraphs: ['Uno\ndos', 'Tres'], question: '¿Qué?\n\nPREGUNTA: ¿Y?' },
  ],
  ['a keyword inside the text is not parsed', 'TEXTO: "a"\n\nUno\nPREGUNTA: dos', null],
  ['a line with only a space before the keyword is not parsed', 'TEXTO: "a"\n\nUno\n \nPREGUNTA: dos', null],
  ['no empty line after the title is not parsed', 'TEXTO: "a" \n \nUno\n\nPREGUNTA: dos', null],
  ['mixed quotes is not parsed', 'TEXTO: "a”\n\nUno\n\nPREGUNTA: dos', null],
  ['a blank title is not parsed', 'TEXTO: " "\n\nUno\n\nPREGUNTA: dos', null],
  ['no text is not parsed', 'TEXTO: "a"\n\n\n\nPREGUNTA: dos', null],
  ['no question is not parsed', 'TEXTO: "a"\n\nUno\n\nPREGUNTA: ', null],
])('a reading prompt with %s', (_name, text, expected) => expect(parse(text)).toEqual(expected));

test('only a single block of text is parsed as a reading prompt', () => {
  const node = { type: 'text', text: 'TEXTO: "a"\n\nUno\n\nPREGUNTA: dos' } as const;
  expect(parseStructuredReadingPrompt([node, node])).toBeNull();
  expect(parseStructuredReadingPrompt([{ type: 'math', latex: node.text, display: true }])).toBeNull();
});
