import type { Pairs } from '#/platform/appStorage.types';
import { clock } from './clock';
import { inTurn, keyFor, personalParts, readAll, saveAll, writeTogether, writtenElsewhere } from './savedParts';
import { storageKeys } from './storageKeys';
import { knownStudent, readStudent, type Student, setStudent, studentAtDevice, tellOfStudent } from './storedStudent';

export { onStudentChange, type Student, studentAtDevice, whenStudentIsKnown } from './storedStudent';

/** Writes more, in the same breath, when an account takes over what the guest has. */
type JoinsTakeOver = (userId: string, write: (pairs: Pairs) => Promise<void>) => Promise<void>;

let joins: JoinsTakeOver = (_userId, write) => write([]);
export function joinTakeOver(join: JoinsTakeOver) {
  joins = join;
}

/** Ends once the device and its stores hold the next student's data and everybody has heard of it. */
export const changeStudent = (next: Student | null, isUpdate = false): Promise<void> =>
  inTurn(async () => {
    while (!(await handOver(next, isUpdate))) writtenElsewhere.add(storageKeys.student);
  });

/** For what has become known of a student: it brings nobody back who has left, if only a moment ago in another tab. */
export const updateStudent = (student: Student | null) => changeStudent(student, true);

/**
 * One write changes hands: an app that ends in between finds the former student, or the next one, whole. False when
 * another tab was quicker.
 */
async function handOver(next: Student | null, isUpdate: boolean): Promise<boolean> {
  await catchUp();
  const { text: before, student: former } = await knownStudent();
  const isSame = JSON.stringify(next) === JSON.stringify(former);
  if (isSame || (isUpdate && next?.userId !== former?.userId)) return true;
  const text = JSON.stringify(next ?? { guestSince: clock.nowIso() }); // Not the guest that was here before an account.
  const takesOver = next !== null && former === null;
  const changing = next?.userId === former?.userId ? [] : personalParts();

  const write = async (alongside: Pairs) => {
    const handed = await Promise.all(changing.map((part) => part.handOver(keyFor(part, next), takesOver)));
    const isDone = await writeTogether([
      { key: storageKeys.student, before, after: text },
      ...alongside.map(([key, after]) => ({ key, after })),
      ...handed.flatMap(({ replacements }) => replacements),
    ]);
    if (isDone) arrive(text, next, handed);
    else for (const part of changing) part.forget();
  };
  await (takesOver ? joins(next.userId, write) : write([]));
  return (await knownStudent()).text === text;
}

/** All at once: with half of a record old achievements would look new. */
function arrive(text: string | null, student: Student | null, personal: readonly { show: () => void }[]) {
  setStudent({ text, student });
  for (const { show } of personal) show();
  tellOfStudent();
}

/** Ends once this tab holds what the device holds, and the device everything that was done here. */
export async function catchUp() {
  for (let isDone = false; !isDone; ) {
    if (writtenElsewhere.delete(storageKeys.student)) {
      await follow().catch((error) => {
        writtenElsewhere.add(storageKeys.student);
        throw error;
      });
    }
    try {
      await readAll();
    } finally {
      isDone = await saveAll();
    }
  }
}

/** Another tab may have changed the student. */
async function follow() {
  const { text: before } = await knownStudent();
  const { text, student: next } = await readStudent();
  if (text === before) return;
  const former = studentAtDevice();
  const isAnother = next?.userId !== former?.userId;
  // What an account has done stays with it; what a guest has done goes along.
  while (isAnother && former && personalParts().some((part) => part.hasUnsaved())) {
    await readAll();
    await saveAll();
  }
  const readings = (isAnother ? personalParts() : []).map((part) => part.read(keyFor(part, next)));
  arrive(
    text,
    next,
    (await Promise.all(readings)).map((show) => ({ show })),
  );
}
