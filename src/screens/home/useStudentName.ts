import { useAuthSession } from '#/account/useAuthSession';

/** How the app calls the student, by the first name that they gave. */
export function useStudentName() {
  const { session } = useAuthSession();
  const firstName = session?.displayName?.trim().split(/\s+/)[0] || undefined;
  return {
    firstName: firstName ?? 'Estudiante',
    initial: ([...(firstName ?? 'Estudiante')][0] as string).toLocaleUpperCase('es-CL'),
  };
}
