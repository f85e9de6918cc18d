import { contentBankBlocks } from '#/content/questions';
import { parseBuiltInQuestions, readBuiltInQuestions } from '#/study/questions/builtInQuestions';
import { passageSchema } from '#/study/questions/questionSchema';
import { sampleBlocks } from './sampleBank';

test('the sample bank is as large as the real one and holds every kind of content', () => {
  const blocks = sampleBlocks();
  const questions = parseBuiltInQuestions(blocks);
  const { length } = contentBankBlocks.flatMap((block) => block.questions);
  expect(questions).toHaveLength(length);
  expect(new Set(questions.map(({ id }) => id)).size).toBe(length);
  const kinds = new Set(questions.flatMap(({ promptRichContent }) => promptRichContent.map(({ type }) => type)));
  expect([...kinds].sort()).toEqual(['chart', 'image', 'math', 'paragraph', 'table']);
  for (const passage of blocks.flatMap(({ passages }) => passages)) passageSchema.parse(passage);
  expect(readBuiltInQuestions(blocks)).toEqual(questions);
});
