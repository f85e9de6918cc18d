import { z } from 'zod';
import { clock } from '#/core/clock';
import { byText } from '#/core/order';
import { storageKeys } from '#/core/storageKeys';
import { appStorage } from '#/platform/appStorage';
import { subjectIdSchema } from '../questions/questionSchema';

const MAX_SESSIONS = 50;

const text = z.string().min(1);

export const questionSessionStatusSchema = z.enum(['active', 'completed', 'abandoned']);
export type QuestionSessionStatus = z.infer<typeof questionSessionStatusSchema>;

export const questionSessionSchema = z.object({
  id: text,
  subject: subjectIdSchema.optional(),
  topic: text.optional(),
  questionIds: z.array(text).min(1),
  source: z.enum(['topic', 'difficulty', 'failed', 'saved', 'adaptive', 'mixed']),
  status: questionSessionStatusSchema,
  settings: z.record(z.string(), z.unknown()).default({}),
  createdAt: z.iso.datetime(),
  updatedAt: z.iso.datetime(),
});
export type QuestionSession = z.infer<typeof questionSessionSchema>;

type QuestionSessionInput = Omit<z.input<typeof questionSessionSchema>, 'id' | 'status' | 'createdAt' | 'updatedAt'> & {
  id?: string;
};

/** A log of question selections. Each change reads and writes all of it: wait for one before the next. */
export class QuestionSessionRepository {
  constructor(
    private readonly storage: Pick<typeof appStorage, 'getItem' | 'setItem'> = appStorage,
    private readonly storageKey: string = storageKeys.questionSessions,
  ) {}

  async create(input: QuestionSessionInput): Promise<QuestionSession> {
    const now = clock.nowIso();
    const session = questionSessionSchema.parse({
      ...input,
      id: input.id ?? `question-session-${Date.parse(now)}`,
      status: 'active',
      createdAt: now,
      updatedAt: now,
    });
    const others = (await this.readAll()).filter(({ id }) => id !== session.id);
    await this.writeAll([...others, session].slice(-MAX_SESSIONS));
    return session;
  }

  async getById(id: string): Promise<QuestionSession | null> {
    return (await this.readAll()).find((session) => session.id === id) ?? null;
  }

  /** The last changed first. */
  async list(status?: QuestionSessionStatus): Promise<QuestionSession[]> {
    const sessions = await this.readAll();
    return sessions
      .filter((session) => status === undefined || session.status === status)
      .sort((a, b) => byText<QuestionSession>(({ updatedAt }) => updatedAt)(b, a));
  }

  async updateStatus(id: string, status: QuestionSessionStatus): Promise<QuestionSession | null> {
    const sessions = await this.readAll();
    const session = sessions.find((one) => one.id === id);
    if (!session) return null;
    const updated = questionSessionSchema.parse({ ...session, status, updatedAt: clock.nowIso() });
    await this.writeAll(sessions.map((one) => (one === session ? updated : one)));
    return updated;
  }

  /** Empty if the log can't be read. */
  async readAll(): Promise<QuestionSession[]> {
    const saved = await this.storage.getItem(this.storageKey);
    try {
      return z.array(questionSessionSchema).parse(JSON.parse(saved ?? '[]'));
    } catch {
      return [];
    }
  }

  writeAll = (sessions: readonly QuestionSession[]) => this.storage.setItem(this.storageKey, JSON.stringify(sessions));
}

export const questionSessionRepository = new QuestionSessionRepository();
