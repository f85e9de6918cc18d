import { z } from 'zod';
import { appStorage, onWrittenElsewhere } from '#/platform/appStorage';
import { storageKeys } from './storageKeys';
import { telemetryService } from './telemetryService';

const studentSchema = z.object({
  userId: z.string().min(1),
  email: z.string().nullable(),
  displayName: z.string().nullable(),
  /** By which ways the account can be entered: 'password', 'google.com', 'apple.com'. */
  providers: z.array(z.string()).optional(),
});
export type Student = z.infer<typeof studentSchema>;

type Pairs = readonly (readonly [key: string, value: string | null])[];
/** Writes more, in the same breath, when an account takes over what the guest has. */
type JoinsTakeOver = (userId: string, write: (pairs: Pairs) => Promise<void>) => Promise<void>;

let student: Student | null = null;
let joins: JoinsTakeOver = (_userId, write) => write([]);
const listeners = new Set<(student: Student | null) => void>();

/** Who is at the device: an account, or the guest. Known once `whenStudentIsKnown` has settled. */
export const studentAtDevice = () => student;

export function onStudentChange(listener: (student: Student | null) => void) {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}

export function joinTakeOver(join: JoinsTakeOver) {
  joins = join;
}

/** Ends once the device holds the next student's data and everybody has heard of it. */
export async function changeStudent(next: Student | null): Promise<void> {
  await whenStudentIsKnown();
  const text = JSON.stringify(next);
  if (text === JSON.stringify(student)) return;
  const write = (more: Pairs) => appStorage.multiSet([[storageKeys.student, text], ...more]);
  await (next && !student ? joins(next.userId, write) : write([]));
  show(next);
}

function show(next: Student | null) {
  student = next;
  for (const hear of [...listeners]) hear(next);
}

async function read(): Promise<Student | null> {
  try {
    const text = await appStorage.getItem(storageKeys.student);
    return text === null ? null : (studentSchema.safeParse(JSON.parse(text)).data ?? null);
  } catch (error) {
    telemetryService.recordError(error);
    return null;
  }
}

const reading = read().then((stored) => {
  student = stored;
});
export const whenStudentIsKnown = () => reading;

onWrittenElsewhere(async (keys) => {
  if (keys.includes(storageKeys.student)) show(await read());
});
