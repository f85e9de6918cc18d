import { View } from 'react-native';
import { colors, createThemedStyleSheet, radii, spacing } from '#/theme';
import { AppCard } from '#/ui/AppCard';
import { AppIcon, type AppIconName } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';

/** What the app does for a student, one under the other where the screen is narrow. */
export const Benefits = ({ isNarrow }: { isNarrow: boolean }) => (
  <AppCard variant="outline">
    <View style={styles.top}>
      <View style={styles.text}>
        <AppText variant="titleSm">Mejora cada día</AppText>
        <AppText tone="secondary">Con ensayos inteligentes, un puntaje estimado y seguimiento de tu progreso.</AppText>
      </View>
      <GrowthGraphic />
    </View>
    <View style={[styles.benefits, isNarrow && styles.stacked]}>
      {benefits.map((benefit, index) => (
        <View key={benefit.title} style={[styles.cell, index > 0 && (isNarrow ? styles.ruleAbove : styles.ruleBefore)]}>
          <BenefitItem {...benefit} color={colors[benefit.color]} />
        </View>
      ))}
    </View>
  </AppCard>
);

interface BenefitItemProps {
  icon: AppIconName;
  title: string;
  description: string;
  color: string;
}

const BenefitItem = ({ icon, title, description, color }: BenefitItemProps) => (
  <View style={styles.benefit}>
    <View style={[styles.tile, { backgroundColor: `${color}1F` }]}>
      <AppIcon name={icon} size={20} color={color} />
    </View>
    <AppText variant="label" align="center" numberOfLines={2}>
      {title}
    </AppText>
    <AppText variant="micro" weight="500" tone="secondary" align="center" numberOfLines={2}>
      {description}
    </AppText>
  </View>
);

const benefits = [
  { title: 'Ensayos', description: 'Simula la PAES y mide tu nivel', icon: 'exam', color: 'primary' },
  { title: 'Puntaje estimado', description: 'Conoce tu proyección', icon: 'progress', color: 'turquoise' },
  { title: 'Progreso', description: 'Sigue tu avance', icon: 'sparkles', color: 'purple' },
] as const;

const GrowthGraphic = () => (
  <View accessible role="img" aria-label="Gráfico de progreso ascendente" style={styles.graphic}>
    {[16, 26, 36, 48].map((height) => (
      <View key={height} style={[styles.bar, { height, opacity: 0.3 + height / 70 }]} />
    ))}
    <View style={styles.graphicBadge}>
      <AppIcon name="progress" size={16} color={colors.white} />
    </View>
  </View>
);

const styles = createThemedStyleSheet(() => ({
  top: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  text: { flex: 1, gap: spacing.xs },
  benefits: {
    flexDirection: 'row',
    marginTop: spacing.md,
    paddingTop: spacing.md,
    borderTopWidth: 1,
    borderColor: colors.track,
  },
  stacked: { flexDirection: 'column' },
  cell: { flex: 1 },
  ruleBefore: { borderLeftWidth: 1, borderColor: colors.track },
  ruleAbove: { marginTop: spacing.md, paddingTop: spacing.md, borderTopWidth: 1, borderColor: colors.track },
  benefit: { alignItems: 'center', gap: spacing.xs, paddingHorizontal: spacing.xs },
  tile: { width: 40, height: 40, borderRadius: radii.sm, alignItems: 'center', justifyContent: 'center' },
  graphic: { flexDirection: 'row', alignItems: 'flex-end', gap: 5, paddingTop: 14, paddingRight: 12 },
  bar: { width: 10, borderRadius: 5, backgroundColor: colors.blue },
  graphicBadge: {
    position: 'absolute',
    top: 0,
    right: 0,
    width: 26,
    height: 26,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.turquoise,
  },
}));
