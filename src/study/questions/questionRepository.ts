import { subjectIds } from '#/core/subjects';
import { afterPaint } from '#/platform/afterPaint';
import { downloadedQuestions } from './downloadedQuestions';
import { firebaseQuestionService } from './firebaseQuestions';
import { filterQuestions, type QuestionFilters } from './questionFilters';
import type { Passage, Question } from './questionSchema';
import { contentModerationService } from './suspendedQuestions';

export interface QuestionSource {
  list(filters?: QuestionFilters): Promise<Question[]>;
  getById(id: string): Promise<Question | null>;
  getPassageById(id: string): Promise<Passage | null>;
}

export class LocalQuestionRepository implements QuestionSource {
  constructor(
    private readonly questions: readonly Question[],
    private readonly passages: readonly Passage[] = [],
  ) {}

  list = async (filters?: QuestionFilters) => filterQuestions(this.questions, filters);
  getById = async (id: string) => this.questions.find((question) => question.id === id) ?? null;
  getPassageById = async (id: string) => this.passages.find((passage) => passage.id === id) ?? null;
}

export class FirebaseQuestionRepository implements QuestionSource {
  getById = firebaseQuestionService.getById;
  getPassageById = firebaseQuestionService.getPassageById;

  async list(filters: QuestionFilters = {}) {
    const published = await firebaseQuestionService.getPublished(filters.subject || filters.subjectId, filters.topic);
    return filterQuestions(published, filters);
  }
}

/** Loads the questions at the first request, not when this module is imported. */
function loadedAtFirstUse(load: () => Promise<QuestionSource>): QuestionSource {
  let source: Promise<QuestionSource> | undefined;
  const loaded = () => {
    source ??= load().catch((error) => {
      source = undefined;
      throw error;
    });
    return source;
  };
  return {
    list: async (filters) => (await loaded()).list(filters),
    getById: async (id) => (await loaded()).getById(id),
    getPassageById: async (id) => (await loaded()).getPassageById(id),
  };
}

export const isDelivered = ({ status, deliveryStatus }: Question) =>
  status !== 'suspended' && deliveryStatus !== 'annulled';

/** Merges four sources: built-in questions, the cloud, the download, the seeds. For each id, the first source counts. */
export class QuestionRepository {
  constructor(
    private readonly remote: QuestionSource,
    private readonly local: QuestionSource,
    private readonly primary?: QuestionSource,
  ) {}

  async list({ limit, ...filters }: QuestionFilters = {}): Promise<Question[]> {
    const suspended = await contentModerationService.getSuspendedIds();
    const builtIn = (await this.primary?.list(filters)) ?? [];
    const kept = new Map<string, Question>();
    const keep = (questions: readonly Question[]) => {
      for (const question of questions)
        if (isDelivered(question) && !suspended.has(question.id) && !kept.has(question.id))
          kept.set(question.id, question);
    };
    keep(builtIn);

    // Subjects that have built-in questions use only those, without waiting for the network.
    const answered = new Set(builtIn.map(({ subject }) => subject));
    const asked = filters.subject || filters.subjectId;
    const isComplete =
      (asked ? [asked] : subjectIds).every((subject) => answered.has(subject)) ||
      filters.ids?.every((id) => kept.has(id));
    if (!isComplete) {
      const others = [
        await this.remote.list(filters).catch(() => []), // Without a network, the other sources answer.
        filterQuestions(await downloadedQuestions(), filters),
        await this.local.list(filters),
      ];
      for (const questions of others) keep(questions.filter(({ subject }) => !answered.has(subject)));
    }
    const questions = [...kept.values()];
    return limit && limit > 0 ? questions.slice(0, limit) : questions;
  }

  getQuestions = (filters?: QuestionFilters) => this.list(filters);

  async getById(id: string): Promise<Question | null> {
    if (!(await contentModerationService.isQuestionAvailable(id))) return null;
    const sources = [
      () => this.primary?.getById(id),
      () => this.remote.getById(id).catch(() => null),
      async () => (await downloadedQuestions((stored) => stored === id))[0],
      () => this.local.getById(id),
    ];
    for (const read of sources) {
      const question = await read();
      if (question && isDelivered(question)) return question;
    }
    return null;
  }

  async getPassageById(id: string): Promise<Passage | null> {
    return (
      (await this.primary?.getPassageById(id)) ??
      (await this.remote.getPassageById(id).catch(() => null)) ??
      this.local.getPassageById(id)
    );
  }
}

export const contentBankQuestionRepository = loadedAtFirstUse(async () => {
  await afterPaint(); // The first screen already asks for questions, but must show before they load.
  const { contentBankQuestions, contentBankPassages } = await import('./contentBank');
  return new LocalQuestionRepository(contentBankQuestions, contentBankPassages);
});

export const localQuestionRepository = loadedAtFirstUse(async () => {
  const { seedQuestions, seedPassages } = await import('./seedQuestions');
  return new LocalQuestionRepository(seedQuestions, seedPassages);
});

export const firebaseQuestionRepository = new FirebaseQuestionRepository();

export const questionRepository = new QuestionRepository(
  firebaseQuestionRepository,
  localQuestionRepository,
  contentBankQuestionRepository,
);

export const getQuestions = (subjectId?: Question['subject'], topic?: string) =>
  questionRepository.getQuestions({ subjectId, topic });
