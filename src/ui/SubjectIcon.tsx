import { StyleSheet, View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import type { SubjectId } from '#/core/subjects';
import { colors, subjectColors } from '#/theme';
import { SubjectGlyph } from './subjectGlyphs';

interface SubjectIconProps {
  subjectId: SubjectId;
  size?: keyof typeof sides;
  variant?: 'solid' | 'soft' | 'outline';
  disabled?: boolean;
  /** Leave it out beside the subject's name: screen readers then skip the icon. */
  accessibilityLabel?: string;
}

export function SubjectIcon({
  subjectId,
  size = 'md',
  variant = 'solid',
  disabled = false,
  accessibilityLabel,
}: SubjectIconProps) {
  useAppColorScheme();
  const { base, soft } = subjectColors[subjectId];
  const side = sides[size];
  const spoken = accessibilityLabel
    ? ({ accessible: true, role: 'img', 'aria-label': accessibilityLabel } as const)
    : { 'aria-hidden': true };
  return (
    <View
      {...spoken}
      style={[
        styles.tile,
        {
          width: side,
          height: side,
          borderRadius: side * 0.29,
          backgroundColor: { solid: base, soft, outline: colors.surface }[variant],
          borderColor: variant === 'outline' ? base : 'transparent',
          opacity: disabled ? 0.45 : 1,
        },
      ]}
    >
      <SubjectGlyph
        subjectId={subjectId}
        size={side * 0.62}
        color={variant === 'solid' ? colors.onSubjectSolid : base}
        strokeWidth={size === 'sm' ? 1.8 : 2}
      />
    </View>
  );
}

const sides = { sm: 34, md: 48, lg: 64 };

const styles = StyleSheet.create({
  tile: { alignItems: 'center', justifyContent: 'center', borderWidth: 1.5 },
});
