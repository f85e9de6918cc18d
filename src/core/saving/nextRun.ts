import { parts, readAll } from './savedParts';
import { readStudent, setStudent, tellOfStudent } from './storedStudent';

/** For tests that go on after an account has left: reads the stores as the restarted app would. */
export async function beginNextRun() {
  setStudent(await readStudent());
  for (const part of parts) part.forget();
  await readAll();
  tellOfStudent();
}
