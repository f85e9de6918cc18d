import { firebaseAuthService } from '#/account/firebaseAuthService';
import { clock } from '#/core/clock';
import { isSameContent } from '#/core/joining';
import { clamp } from '#/core/numbers';
import { type Student, studentAtDevice } from '#/core/saving/student';
import { recordFailure } from '#/core/telemetryService';
import { useStudyStore } from '#/study/record/studyStore';
import { type Document, metadata } from '#/sync/syncRecords';
import {
  BEFORE_ANY_EDIT,
  type EditTimes,
  editTimesIn,
  fieldsNewerIn,
  isSet,
  NAMELESS,
  type ProfileValues,
  pickFields,
  pickTimes,
  profileFields,
  type StudentProfile,
  userRepository,
} from './profile';
import { useProfileStore } from './profileStore';

/** What the device knows, at once. */
export function localProfile(): StudentProfile {
  const student = studentAtDevice();
  const targetScore = useStudyStore.getState().targetPaesScore;
  const profile = pickFields({ ...useProfileStore.getState(), targetScore }) as ProfileValues;
  const { displayName } = profile;
  return {
    ...profile,
    userId: student?.userId ?? null,
    email: student?.email ?? null,
    displayName: displayName === NAMELESS ? student?.displayName || displayName : displayName,
  };
}

/** Each field goes by its own time, wherever it arrives: nothing newer is lost by it. */
async function upload({ userId, email, providers = [] }: Student) {
  const { editedAt } = useProfileStore.getState();
  const last = Object.values(editedAt).sort().at(-1) ?? clock.nowIso();
  const account = { id: userId, userId, email, authProviders: providers, profileCompleted: true };
  await userRepository.save({ ...localProfile(), editedAt, ...account, ...metadata(last) });
}

export class FirebaseProfileRepository {
  /** What the device and the cloud know, each field as it was changed last. It never fails. */
  async getProfile(): Promise<StudentProfile> {
    const student = studentAtDevice();
    if (student && firebaseAuthService.currentUserId()) await recordFailure(joinWithCloud(student));
    return localProfile();
  }

  /** Keeps the edit on the device and doesn't wait for the cloud, which gets it as soon as it can be reached. */
  async updateProfile(values: ProfileValues): Promise<StudentProfile> {
    const edit = {
      ...(pickFields(values) as ProfileValues),
      displayName: values.displayName.trim(),
      paesYear: Math.round(values.paesYear),
      subjectIds: [...new Set(values.subjectIds)],
    };
    return change(edit, localProfile());
  }

  /** The goal alone. */
  updateTargetScore = async (targetScore: number) => change({ targetScore }, {});
}
export const profileRepository = new FirebaseProfileRepository();

type Edit = Partial<ProfileValues> & Pick<ProfileValues, 'targetScore'>;

/** What is the same in what was there before was only looked at. */
function change({ targetScore, ...fields }: Edit, before: Partial<ProfileValues>) {
  const goal = clamp(Math.round(targetScore), 100, 1000);
  useProfileStore.getState().edit({ ...fields, targetScore: goal }, before);
  useStudyStore.getState().setTargetPaesScore(goal);
  const student = studentAtDevice();
  // A release without accounts leaves it to the next one that has them.
  if (student && firebaseAuthService.currentUserId()) recordFailure(upload(student).then(nameAccount));
  return localProfile();
}

/** The account service knows the student's name too. */
const nameAccount = async () => {
  const { displayName, editedAt } = useProfileStore.getState();
  if (editedAt.displayName) await firebaseAuthService.setDisplayName(displayName);
};

async function joinWithCloud(student: Student) {
  const document: Document = (await userRepository.getById(student.userId)) ?? {}; // A deletion may have broken off.
  const { targetPaesScoreConfigured: hasGoal } = useStudyStore.getState();
  const ours: EditTimes = { ...(hasGoal && { targetScore: BEFORE_ANY_EDIT }), ...useProfileStore.getState().editedAt };
  const theirs = editTimesIn(document);
  const newerHere = fieldsNewerIn(ours, theirs);
  const newerThere = fieldsNewerIn(theirs, ours);
  const taken = profileFields.filter((name) =>
    isSet(name, document[name]) ? !newerHere.includes(name) : newerThere.includes(name),
  );
  const { targetScore, ...profile } = pickFields(document, taken);

  useProfileStore.takeIn((state) => {
    const next = { ...profile, editedAt: { ...theirs, ...pickTimes(ours, newerHere) } };
    return isSameContent(state, { ...state, ...next }) ? state : next;
  });
  if (targetScore !== undefined)
    useStudyStore.takeIn((state) =>
      state.targetPaesScore === targetScore && state.targetPaesScoreConfigured
        ? state
        : {
            targetPaesScore: targetScore,
            targetPaesScoreConfigured: true,
            targetPaesScoreChangedAt: theirs.targetScore ?? '',
          },
    );
  if (newerHere.length > 0) await upload(student);
  await nameAccount();
}
