import { clock } from '#/core/clock';
import { storageKeys } from '#/core/storageKeys';
import { recordFailure, telemetryService } from '#/core/telemetryService';
import { appStorage } from '#/platform/appStorage';

const PATIENCE_MS = 2000;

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

  /** A list that can't be read, or not soon, counts as empty: it must not keep every question away. */
  async getSuspendedIds() {
    const reading = recordFailure(contentModerationService.initialize());
    if (!isKnown) await Promise.race([reading, new Promise((goOn) => setTimeout(goOn, PATIENCE_MS))]);
    return suspendedIds;
  },

  async isQuestionAvailable(id: string) {
    return !(await contentModerationService.getSuspendedIds()).has(id);
  },

  /** Replaces the whole list: at once here, then on the device. Tells whether that changed anything. */
  async applySuspensions(ids: unknown): Promise<boolean> {
    await contentModerationService.initialize().catch(() => undefined); // What can't be read is replaced.
    const before = suspendedIds;
    suspendedIds = new Set(idsIn(ids));
    isKnown = true;
    if (before.size === suspendedIds.size && [...before].every((id) => suspendedIds.has(id))) return false;
    const record = { questionIds: [...suspendedIds], updatedAt: clock.nowIso() };
    // Until the app is closed the list here counts.
    await recordFailure(appStorage.setItem(storageKeys.suspendedQuestions, JSON.stringify(record)));
    return true;
  },

  /** Takes the public configuration document as the cloud gives it; tells whether other questions are suspended now. */
  async applyConfiguration(document: Record<string, unknown>): Promise<boolean> {
    const inPackage = (document.activeQuestionPackage as { suspendedQuestionIds?: unknown } | null | undefined)
      ?.suspendedQuestionIds;
    return contentModerationService.applySuspensions([...idsIn(document.suspendedQuestionIds), ...idsIn(inPackage)]);
  },
};
