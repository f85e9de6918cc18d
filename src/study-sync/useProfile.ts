import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { useAuthSession } from '#/account/useAuthSession';
import { useStudyStore } from '#/study/record/studyStore';
import { localProfile, profileRepository } from './profileRepository';

/** The student's profile: what the device knows at once, then what the cloud says. */
export function useProfile() {
  const { session } = useAuthSession();
  const queryClient = useQueryClient();
  const queryKey = ['profile', session?.userId ?? 'guest'];
  const { data, ...query } = useQuery({
    queryKey,
    queryFn: () => profileRepository.getProfile(),
    placeholderData: localProfile,
  });
  // A goal that is set elsewhere shows here at once.
  const targetScore = useStudyStore((state) => state.targetPaesScore);
  const { mutateAsync, isPending } = useMutation({
    mutationFn: profileRepository.updateProfile,
    onSuccess: (profile) => queryClient.setQueryData(queryKey, profile),
  });
  return { ...query, data: data && { ...data, targetScore }, updateProfile: mutateAsync, isUpdating: isPending };
}
