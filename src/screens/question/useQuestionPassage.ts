import { skipToken, useQuery } from '@tanstack/react-query';
import { questionRepository } from '#/study/questions/questionRepository';

/** The reading text that a question points to; asks for nothing without an id. */
export const useQuestionPassage = (passageId?: string | null) =>
  useQuery({
    queryKey: ['question-passage', passageId || 'none'],
    queryFn: passageId ? () => questionRepository.getPassageById(passageId) : skipToken,
  });
