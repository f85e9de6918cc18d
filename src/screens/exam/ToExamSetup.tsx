import { StackActions, useNavigation } from '@react-navigation/native';
import { EmptyState } from '#/ui/states';

/** Stands where an exam was expected, and leads to a new one. */
export function ToExamSetup({ title, label }: { title: string; label: string }) {
  const navigation = useNavigation();
  return (
    <EmptyState
      title={title}
      actionLabel={label}
      onAction={() => navigation.dispatch(StackActions.replace('ExamSetup'))}
    />
  );
}
