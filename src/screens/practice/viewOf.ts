import type { PartOfSubject } from '#/routes/routeParams';
import type { PracticeView } from '#/study/practice/practiceSubjects';

export const viewOf = ({ search = '', filter = 'all', onlyFailed }: PartOfSubject): PracticeView => ({
  search,
  filter: onlyFailed ? 'failed' : filter,
});
