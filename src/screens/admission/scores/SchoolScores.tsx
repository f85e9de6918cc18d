import { useState } from 'react';
import { View } from 'react-native';
import { colors, createThemedStyleSheet, radii, spacing } from '#/theme';
import { AppCard } from '#/ui/AppCard';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { BottomSheet } from '#/ui/BottomSheet';
import { PrimaryButton } from '#/ui/PrimaryButton';
import { factorColors } from '../factorColors';

const TITLE = 'NEM y Ranking no son lo mismo';
const DESCRIPTION = 'Conoce qué representa cada uno y por qué el Ranking no se calcula sólo con tu promedio.';

/** Explains the two scores that come from school. */
export function SchoolScores() {
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  return (
    <>
      <AppCard
        variant="soft"
        accessibilityLabel={`${TITLE}. ${DESCRIPTION}`}
        onPress={() => setIsOpen(true)}
        style={styles.banner}
      >
        <AppIcon name="info" size={22} color={colors.primary} />
        <View style={styles.fill}>
          <AppText variant="label">{TITLE}</AppText>
          <AppText variant="caption" tone="secondary">
            {DESCRIPTION}
          </AppText>
        </View>
        <AppIcon name="chevron" size={18} color={colors.iconMuted} />
      </AppCard>
      <BottomSheet
        visible={isOpen}
        onClose={close}
        title="Diferencia entre NEM y Ranking"
        description="Ambos pueden influir en tu ponderación, pero representan cosas distintas."
      >
        <Explanation
          title="NEM"
          soft={factorColors('nem').soft}
          text="Convierte tu promedio de notas de enseñanza media utilizando la tabla oficial que corresponda."
        />
        <Explanation
          title="Ranking"
          soft={factorColors('ranking').soft}
          text="Considera tu desempeño en contexto y lo compara con generaciones anteriores de tu establecimiento."
        />
        <Explanation
          soft={colors.warningSoft}
          text="Quillora nunca calculará tu Ranking usando solamente tu promedio de notas."
        />
        <PrimaryButton label="Entendido" onPress={close} />
      </BottomSheet>
    </>
  );
}

const Explanation = ({ title, text, soft }: { title?: string; text: string; soft: string }) => (
  <View style={[styles.kind, { backgroundColor: soft }]}>
    {title ? <AppText variant="label">{title}</AppText> : null}
    <AppText>{text}</AppText>
  </View>
);

const styles = createThemedStyleSheet(() => ({
  banner: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  fill: { flex: 1, gap: spacing.xxs },
  kind: { gap: spacing.xs, padding: spacing.md, borderRadius: radii.sm },
}));
