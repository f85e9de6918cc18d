import { clock } from '#/core/clock';
import { storageKeys } from '#/core/storageKeys';
import { appStorage } from '#/platform/appStorage';
import { appConfigRepository } from '#/sync/appConfigRepository';
import { firebaseQuestionRepository, isDelivered, questionRepository } from './questionRepository';

const FORMAT = 'chunked-v1';
const QUESTIONS_IN_CHUNK = 75;
const { offlineQuestions: INDEX, offlineContentManifest: MANIFEST } = storageKeys;

export interface OfflineContentManifest {
  version: string;
  downloadedAt: string;
  questionCount: number;
  checksum?: string;
  source: 'versioned-package' | 'bundled';
  chunkKeys: string[];
}

async function storedChunkKeys(): Promise<string[]> {
  const text = await appStorage.getItem(INDEX);
  try {
    const index = JSON.parse(text ?? 'null');
    const isChunked = index?.format === FORMAT && Array.isArray(index.chunkKeys);
    return isChunked ? index.chunkKeys.filter((key: unknown) => typeof key === 'string') : [];
  } catch {
    return []; // A broken index doesn't tell which keys to remove.
  }
}

/** Stores reviewed questions on the device, for places without a network. Rejects if it fails. */
export const contentDownloadService = {
  async download(): Promise<OfflineContentManifest> {
    const statuses = ['reviewed', 'published'] as const;
    const configuration = await appConfigRepository.getById('content');
    const [listed, remote] = await Promise.all([
      questionRepository.list({ statuses }),
      firebaseQuestionRepository.list().catch(() => []), // Without a network, no question counts as annulled.
    ]);
    // An annulled question may still be in the list, from an earlier download.
    const annulled = new Set(remote.filter((question) => !isDelivered(question)).map(({ id }) => id));
    const questions = listed.filter(({ id }) => !annulled.has(id));

    const offered = configuration?.activeQuestionPackage as { version?: string; checksum?: string } | undefined;
    const chunkCount = Math.ceil(questions.length / QUESTIONS_IN_CHUNK);
    const chunkKeys = Array.from({ length: chunkCount }, (_, number) => `${INDEX}:chunk:${number}`);
    const manifest: OfflineContentManifest = {
      version: offered?.version || `questions-v${Math.max(1, ...questions.map(({ version }) => version))}`,
      downloadedAt: clock.nowIso(),
      questionCount: questions.length,
      ...(offered?.checksum ? { checksum: offered.checksum } : undefined),
      source: offered ? 'versioned-package' : 'bundled',
      chunkKeys,
    };
    const chunkOf = (number: number) => questions.slice(number * QUESTIONS_IN_CHUNK, (number + 1) * QUESTIONS_IN_CHUNK);
    // In one transaction: if the download fails, the earlier one stays complete.
    await appStorage.multiSet([
      ...(await storedChunkKeys()).map((key) => [key, null] as const),
      ...chunkKeys.map((key, number) => [key, JSON.stringify(chunkOf(number))] as const),
      [INDEX, JSON.stringify({ format: FORMAT, chunkKeys })],
      [MANIFEST, JSON.stringify(manifest)],
    ]);
    return manifest;
  },

  async remove() {
    await appStorage.multiRemove([INDEX, MANIFEST, ...(await storedChunkKeys())]);
  },
};
