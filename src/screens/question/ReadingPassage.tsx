import { memo, useState } from 'react';
import { Pressable, View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import type { Passage } from '#/study/questions/questionSchema';
import type { RichContentBlock } from '#/study/questions/richContentSchema';
import { colors, createThemedStyleSheet, interactions, spacing } from '#/theme';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { ReadingCard, ReadingDivider, ReadingHeading } from './ReadingCard';
import { type QuestionResources, RichQuestionContent } from './RichQuestionContent';

interface ReadingPassageProps {
  passage?: Pick<Passage, 'title' | 'content'> | null;
  /** Shown when there is no passage. */
  content?: readonly RichContentBlock[];
  resources?: QuestionResources;
  defaultExpanded?: boolean;
}

/** A reading text that can be hidden. */
export const ReadingPassage = memo(function ReadingPassage({
  passage,
  content,
  resources,
  defaultExpanded = true,
}: ReadingPassageProps) {
  useAppColorScheme();
  const [isOpen, setIsOpen] = useState(defaultExpanded);
  const blocks = passage?.content ?? content ?? [];
  if (blocks.length === 0) return null;
  return (
    <ReadingCard>
      <Pressable
        role="button"
        aria-expanded={isOpen}
        onPress={() => setIsOpen(!isOpen)}
        style={({ pressed }) => pressed && { opacity: interactions.pressedOpacity }}
      >
        <ReadingHeading hint={isOpen ? 'Toca para ocultar' : 'Toca para volver a leer'}>
          <AppText variant="micro" tone="brand">
            {isOpen ? 'OCULTAR' : 'MOSTRAR'}
          </AppText>
          <View style={{ transform: [{ rotate: isOpen ? '-90deg' : '90deg' }] }}>
            <AppIcon name="chevron" size={18} color={colors.primary} />
          </View>
        </ReadingHeading>
      </Pressable>
      <AppText variant="titleSm" color={colors.readingText} role="heading" aria-level={2}>
        {passage?.title ?? 'Lee el siguiente texto'}
      </AppText>
      {isOpen ? (
        <>
          <ReadingDivider />
          <RichQuestionContent blocks={blocks} resources={resources} textStyle={styles.text} style={styles.body} />
        </>
      ) : null}
    </ReadingCard>
  );
});

const styles = createThemedStyleSheet(() => ({
  body: { marginBottom: -spacing.md },
  text: { color: colors.readingText, fontSize: 16, lineHeight: 26 },
}));
