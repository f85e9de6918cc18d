import { contentModerationService } from '#/study/questions/suspendedQuestions';
import { type AppConfigDocument, appConfigRepository } from '#/sync/appConfigRepository';
import { queryClient } from './AppProviders';

/** Reads the configuration published for every installed copy, and withdraws the questions that it names. */
export async function readPublicConfiguration(): Promise<AppConfigDocument | null> {
  const document = await appConfigRepository.getById('content');
  if (document && (await contentModerationService.applyConfiguration(document)))
    void queryClient.invalidateQueries({ queryKey: ['questions'] });
  return document;
}
