import { firebaseAuthService } from '#/account/firebaseAuthService';
import { changeStudent } from '#/core/student';
import { useStudyStore } from '#/study/record/studyStore';
import { userRepository } from './profile';
import { profileRepository } from './profileRepository';
import { useProfileStore } from './profileStore';

const values = { displayName: 'Ana', paesYear: 2027, targetScore: 700, subjectIds: ['m1' as const] };
const settle = () => new Promise((done) => setTimeout(done, 0));

let saved: unknown[] = [];
let answer = () => {};
beforeEach(async () => {
  saved = [];
  jest.spyOn(userRepository, 'save').mockImplementation(async (document) => {
    saved.push(document.displayName);
  });
  jest.spyOn(firebaseAuthService, 'setDisplayName').mockImplementation(
    () =>
      new Promise((done) => {
        answer = done;
      }),
  );
  await useProfileStore.whenRead();
  await changeStudent({ userId: 'ana', email: 'ana@liceo.cl', displayName: 'ana' });
});
const pending = () => useProfileStore.getState().pendingSync?.displayName;

test('an edit shows at once and waits until the cloud has it, also when another one is made meanwhile', async () => {
  expect(await profileRepository.updateProfile({ ...values, displayName: ' Ana ' })).toMatchObject({
    ...values,
    email: 'ana@liceo.cl',
  });
  await settle();
  const answerToFirst = answer;
  await profileRepository.updateProfile({ ...values, displayName: 'Anita', targetScore: 1200 });
  await settle();
  answerToFirst();
  await settle();
  expect([saved, pending()]).toEqual([['Ana', 'Anita'], 'Anita']);
  expect(useStudyStore.getState().targetPaesScore).toBe(1000);
  answer();
  await settle();
  expect(pending()).toBeUndefined();
});

test("what the cloud says is taken over, and a guest's name stays with the guest", async () => {
  jest.spyOn(userRepository, 'getById').mockResolvedValue({
    id: 'ana',
    userId: 'ana',
    email: null,
    displayName: ' Ana María ',
    paesYear: 2028,
    targetScore: null,
    subjectIds: [],
    profileCompleted: true,
    authProviders: [],
    dataVersion: 1,
    revision: 1,
    clientUpdatedAt: '2026-01-01T00:00:00.000Z',
  });
  const { targetPaesScore } = useStudyStore.getState();
  const { subjectIds } = useProfileStore.getState();
  const profile = { displayName: 'Ana María', paesYear: 2028, targetScore: targetPaesScore, subjectIds };
  expect(await profileRepository.getProfile()).toMatchObject(profile);
  await changeStudent(null);
  expect(await profileRepository.getProfile()).toMatchObject({ userId: null, displayName: 'Estudiante' });
});
