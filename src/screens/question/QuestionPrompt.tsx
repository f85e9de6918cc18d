import { memo, useMemo } from 'react';
import { View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import type { Question } from '#/study/questions/questionSchema';
import { parseStructuredReadingPrompt } from '#/study/questions/readingPrompt';
import { colors, createThemedStyleSheet, radii, spacing } from '#/theme';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { ReadingPassage } from './ReadingPassage';
import { ReadingQuestionPrompt } from './ReadingQuestionPrompt';
import { RichQuestionContent } from './RichQuestionContent';
import { useQuestionPassage } from './useQuestionPassage';

interface QuestionPromptProps {
  question: Question;
  hidesImages: boolean;
}

/** The reading text and the question. Memoised: answering doesn't redraw it. */
export const QuestionPrompt = memo(function QuestionPrompt({ question, hidesImages }: QuestionPromptProps) {
  useAppColorScheme();
  const { subjectId, promptRichContent } = question;
  const isReading = subjectId === 'lectora';
  const reading = useMemo(
    () => (isReading ? parseStructuredReadingPrompt(promptRichContent) : null),
    [isReading, promptRichContent],
  );
  return (
    <>
      <QuestionPassage question={question} />
      {reading ? (
        <ReadingQuestionPrompt prompt={reading} />
      ) : isReading ? (
        <View style={styles.reading}>
          <View style={styles.kicker}>
            <AppIcon name="practice" size={16} color={colors.primary} />
            <AppText variant="micro" tone="brand">
              RESPONDE SEGÚN EL TEXTO
            </AppText>
          </View>
          <RichQuestionContent blocks={promptRichContent} textStyle={styles.readingQuestion} style={styles.endsClose} />
        </View>
      ) : (
        <RichQuestionContent
          blocks={hidesImages ? promptRichContent.filter(({ type }) => type !== 'image') : promptRichContent}
          textStyle={styles.question}
          style={styles.endsClose}
        />
      )}
    </>
  );
});

/** The reading text of a question whose prompt doesn't contain it. Several questions may share one passage. */
export function QuestionPassage({ question: { passageId, context } }: { question: Question }) {
  const { data: passage } = useQuestionPassage(passageId);
  if (!passage && !context) return null;
  return <ReadingPassage passage={passage} content={context ? [{ type: 'paragraph', text: context }] : undefined} />;
}

const styles = createThemedStyleSheet(() => ({
  question: { fontSize: 17, lineHeight: 26, fontWeight: '600' },
  readingQuestion: { fontSize: 17, lineHeight: 26, fontWeight: '700' },
  /** Cancels the margin below the last text. */
  endsClose: { marginBottom: -spacing.md },
  reading: {
    gap: spacing.sm,
    padding: spacing.md,
    borderWidth: 1,
    borderColor: colors.primary,
    borderRadius: radii.md,
    backgroundColor: colors.blueSoft,
  },
  kicker: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
}));
