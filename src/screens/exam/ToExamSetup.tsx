import { useStack } from '#/routes/useStack';
import { EmptyState } from '#/ui/states';

/** Stands where an exam was expected, and leads to a new one. */
export function ToExamSetup({ title, label }: { title: string; label: string }) {
  const { replace } = useStack();
  return <EmptyState title={title} actionLabel={label} onAction={() => replace('ExamSetup')} />;
}
