import { clock } from '#/core/clock';
import { storageKeys } from '#/core/storageKeys';
import { telemetryService } from '#/core/telemetryService';
import { appStorage } from '#/platform/appStorage';

let suspendedIds: ReadonlySet<string> = new Set();
/** From the device, or from the cloud, which is newer. */
let isKnown = false;
let reading: Promise<void> | undefined;

const idsIn = (list: unknown): string[] =>
  Array.isArray(list) ? list.filter((id) => typeof id === 'string' && id !== '') : [];

function storedIds(text: string) {
  try {
    return idsIn(JSON.parse(text)?.questionIds);
  } catch (error) {
    telemetryService.recordError(error);
    return [];
  }
}

async function read() {
  const text = await appStorage.getItem(storageKeys.suspendedQuestions);
  if (isKnown) return;
  isKnown = true;
  if (text !== null) suspendedIds = new Set(storedIds(text));
}

/** Withdraws questions from every list without a new version of the app. */
export const contentModerationService = {
  /** A read that fails rejects, and the next call tries again. */
  initialize(): Promise<void> {
    if (isKnown) return Promise.resolve();
    reading ??= read().finally(() => {
      reading = undefined;
    });
    return reading;
  },

  async getSuspendedIds() {
    await contentModerationService.initialize();
    return suspendedIds;
  },

  async isQuestionAvailable(id: string) {
    return !(await contentModerationService.getSuspendedIds()).has(id);
  },

  /** Replaces the whole list: at once here, then on the device. */
  async applySuspensions(ids: unknown) {
    suspendedIds = new Set(idsIn(ids));
    isKnown = true;
    const record = { questionIds: [...suspendedIds], updatedAt: clock.nowIso() };
    await appStorage.setItem(storageKeys.suspendedQuestions, JSON.stringify(record));
  },

  /** Takes the public configuration document as the cloud gives it; one that doesn't exist changes nothing. */
  async applyConfiguration(document: Record<string, unknown> | undefined) {
    if (!document) return;
    const inPackage = (document.activeQuestionPackage as { suspendedQuestionIds?: unknown } | null | undefined)
      ?.suspendedQuestionIds;
    await contentModerationService
      .applySuspensions([...idsIn(document.suspendedQuestionIds), ...idsIn(inPackage)])
      .catch((error) => telemetryService.recordError(error));
  },
};
