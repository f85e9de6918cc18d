import { useCallback, useMemo, useState } from 'react';
import { useStudyStore } from '#/study/record/studyStore';
import { LibraryScreen } from './LibraryScreen';
import { QuestionRow } from './QuestionRow';
import { useLibrary } from './useLibrary';

export function SavedQuestions() {
  const savedQuestionIds = useStudyStore((state) => state.savedQuestionIds);
  const library = useLibrary(useMemo(() => new Set(savedQuestionIds), [savedQuestionIds]));
  /** In the order in which they were ticked; those that a filter hides stay ticked. */
  const [tickedIds, setTickedIds] = useState<readonly string[]>([]);
  const toggle = useCallback(
    (id: string) => setTickedIds((ids) => (ids.includes(id) ? ids.filter((ticked) => ticked !== id) : [...ids, id])),
    [],
  );
  const remove = useCallback((id: string) => {
    const { savedQuestionIds: saved, toggleSaved } = useStudyStore.getState();
    if (saved.includes(id)) toggleSaved(id);
    setTickedIds((ids) => ids.filter((ticked) => ticked !== id));
  }, []);
  const visibleIds = useMemo(() => new Set(library.visible.map(({ id }) => id)), [library.visible]);
  return (
    <LibraryScreen
      title="Preguntas guardadas"
      description="Selecciona las preguntas que quieres incluir en tu próxima práctica."
      emptyIcon="bookmark"
      emptyTitle="Aún no guardas preguntas"
      emptyDescription="Guarda preguntas durante una sesión para encontrarlas aquí."
      library={library}
      rows={library.visible}
      keyOf={({ id }) => id}
      renderRow={(question) => (
        <QuestionRow question={question} isTicked={tickedIds.includes(question.id)} onTick={toggle} onRemove={remove} />
      )}
      startLabel="Iniciar con seleccionadas"
      questionIds={tickedIds.filter((id) => visibleIds.has(id))}
    />
  );
}
