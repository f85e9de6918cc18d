import { spacing } from '#/theme';
import { AppHeader } from '#/ui/AppHeader';
import { useAccessibleLayout } from '#/ui/useAccessibleLayout';
import { HeaderActions } from './HeaderActions';
import { useStudentName } from './useStudentName';

export function HomeHeader() {
  const { firstName } = useStudentName();
  return (
    <AppHeader
      variant="image"
      size="lg"
      title={`Hola, ${firstName} 🎓`}
      subtitle="Prepárate para la PAES"
      right={<HeaderActions />}
      // The cards below cover the end of the header.
      style={{ minHeight: useAccessibleLayout() ? 300 : 232, paddingBottom: spacing.lg }}
    />
  );
}
