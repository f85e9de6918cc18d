import { storageKeys } from '#/core/storageKeys';
import { telemetryService } from '#/core/telemetryService';
import { appStorage } from '#/platform/appStorage';
import { type Question, questionFromDocument, safeParseQuestion } from './questionSchema';

/** The downloaded questions, not validated yet. */
async function storedItems(): Promise<unknown[]> {
  const read = async (key: unknown): Promise<unknown> => {
    const text = typeof key === 'string' ? await appStorage.getItem(key) : null;
    return text === null ? null : JSON.parse(text);
  };
  try {
    const index = (await read(storageKeys.offlineQuestions)) as { format?: unknown; chunkKeys?: unknown } | null;
    if (Array.isArray(index)) return index;
    if (index?.format !== 'chunked-v1' || !Array.isArray(index.chunkKeys)) return [];
    const chunks = await Promise.all(index.chunkKeys.map(read));
    return chunks.filter(Array.isArray).flat();
  } catch (error) {
    telemetryService.recordError(error);
    return []; // If a part can't be read, the other sources answer.
  }
}

/** The downloaded questions whose ids `isWanted` accepts. Invalid ones are left out. */
export async function downloadedQuestions(isWanted: (id: unknown) => boolean = () => true): Promise<Question[]> {
  const items = (await storedItems()).filter((item) => isWanted((item as { id?: unknown } | null)?.id));
  return items.flatMap((item) => {
    const parsed = safeParseQuestion(item);
    return parsed.success ? [questionFromDocument(parsed.data)] : [];
  });
}
