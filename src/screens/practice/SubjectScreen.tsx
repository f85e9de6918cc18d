import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Loadable } from '#/core/loading';
import { type SubjectId, subjectById } from '#/core/subjects';
import { useGoBack } from '#/routes/useGoBack';
import { palette, radii, spacing } from '#/theme';
import { AppHeader } from '#/ui/AppHeader';
import { AppText } from '#/ui/AppText';
import { ResponsiveContainer } from '#/ui/ResponsiveContainer';
import { ScreenContainer } from '#/ui/ScreenContainer';
import { SubjectIcon } from '#/ui/SubjectIcon';
import { Loaded } from '#/ui/states/Loaded';

const COLUMN = 840;

interface SubjectHeaderProps {
  subjectId: SubjectId;
  subtitle: string;
}

interface SubjectScreenProps extends SubjectHeaderProps {
  source: Loadable;
  children: ReactNode;
}

/** A screen about one subject, whose header is there before its content. */
export const SubjectScreen = ({ source, children, ...header }: SubjectScreenProps) => (
  <ScreenContainer safeAreaColor={palette.navyDark}>
    <SubjectHeader {...header} />
    <Loaded sources={[source]} message={`Cargando temas de ${subjectById(header.subjectId).name}…`}>
      <ResponsiveContainer maxWidth={COLUMN} contentStyle={styles.content}>
        {children}
      </ResponsiveContainer>
    </Loaded>
  </ScreenContainer>
);

function SubjectHeader({ subjectId, subtitle }: SubjectHeaderProps) {
  const { name, shortName, color, softColor } = subjectById(subjectId);
  return (
    <AppHeader
      artwork="subjects"
      maxWidth={COLUMN}
      showBrand={false}
      title={name}
      subtitle={subtitle}
      onBack={useGoBack()}
    >
      <View style={[styles.pill, { backgroundColor: softColor }]}>
        <SubjectIcon subjectId={subjectId} size="sm" />
        <AppText variant="label" color={color}>
          {`Preparación ${shortName}`}
        </AppText>
      </View>
    </AppHeader>
  );
}

const styles = StyleSheet.create({
  content: { gap: spacing.md, padding: spacing.lg, paddingBottom: spacing.xxl },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: spacing.sm,
    marginTop: spacing.sm,
    paddingLeft: spacing.xs,
    paddingRight: spacing.md,
    paddingVertical: spacing.xs,
    borderRadius: radii.md,
  },
});
