/** All built-in questions. Import it only by `import()`, after the first screen. */
import { contentBankBlocks } from '#/content/questions';
import { parseBuiltInQuestions, readBuiltInQuestions } from './builtInQuestions';
import { type Passage, passageSchema, type Question } from './questionSchema';

export const contentBankQuestions: readonly Question[] = __DEV__
  ? parseBuiltInQuestions(contentBankBlocks)
  : readBuiltInQuestions(contentBankBlocks);

export const contentBankPassages: readonly Passage[] = contentBankBlocks.flatMap(({ passages }) =>
  passages.map((passage) => passageSchema.parse(passage)),
);
