import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { renderHook, waitFor } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { aQuestion } from '#/testing/studyExamples';
import { getQuestions } from './questionRepository';
import { useQuestions } from './useQuestions';

jest.mock('./questionRepository', () => ({ getQuestions: jest.fn() }));

test('the loaded list answers for its parts, and what it lacks is asked for', async () => {
  const known = aQuestion();
  const missing = aQuestion({ topic: 'Otro tema' });
  jest.mocked(getQuestions).mockResolvedValue([missing]);
  const client = new QueryClient({
    defaultOptions: { queries: { staleTime: 60_000, gcTime: Number.POSITIVE_INFINITY } },
  });
  client.setQueryData(['questions', 'all', 'all'], [known]);
  const wrapper = ({ children }: PropsWithChildren) => (
    <QueryClientProvider client={client}>{children}</QueryClientProvider>
  );

  const part = await renderHook(() => useQuestions(undefined, known.topic), { wrapper });
  expect(part.result.current.data).toEqual([known]);
  expect(getQuestions).not.toHaveBeenCalled();

  const other = await renderHook(() => useQuestions(undefined, missing.topic), { wrapper });
  await waitFor(() => expect(other.result.current.data).toEqual([missing]));
});
