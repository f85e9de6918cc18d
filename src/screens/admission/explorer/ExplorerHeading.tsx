import { StyleSheet, View, type ViewProps } from 'react-native';
import { ADMISSION_PROCESS_YEAR } from '#/admission/data/admissionConstants';
import { counted } from '#/core/wording';
import { colors, spacing } from '#/theme';
import { AppCard } from '#/ui/AppCard';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { PrimaryButton } from '#/ui/PrimaryButton';
import { responsiveMaxWidths } from '#/ui/responsive';
import { SearchInput } from '#/ui/SearchInput';
import { PlannerHeader } from '../PlannerScreen';
import { activeFilterCount, SORT_LABELS } from './filterLabels';
import type { useCareerSearch } from './useCareerSearch';

export const heading = {
  artwork: 'admission',
  eyebrow: `Admisión ${ADMISSION_PROCESS_YEAR}`,
  title: 'Explora carreras',
  maxWidth: 'wide',
} as const;

interface ExplorerHeadingProps {
  search: ReturnType<typeof useCareerSearch>;
  /** The year of the official list of careers; undefined without a list. */
  listYear: number | undefined;
  isCatalogueEmpty: boolean;
  onFilter: () => void;
  onLayout: ViewProps['onLayout'];
}

export function ExplorerHeading({ search, listYear, isCatalogueEmpty, onFilter, onLayout }: ExplorerHeadingProps) {
  const { shown, areSuggestions, settings } = search;
  const filters = activeFilterCount(settings.filters);
  const kind = areSuggestions ? 'sugerencia' : 'resultado';
  return (
    <View onLayout={onLayout}>
      <PlannerHeader
        {...heading}
        subtitle="Busca, compara y guarda alternativas del sistema universitario centralizado."
      />
      <View style={styles.content}>
        {listYear === undefined ? null : (
          <AppCard variant="soft" style={styles.banner}>
            <AppIcon name="info" size={20} color={colors.primary} />
            <View style={styles.fill}>
              <AppText variant="label">{`Lista oficial de Admisión ${listYear}`}</AppText>
              {listYear < ADMISSION_PROCESS_YEAR ? (
                <AppText variant="caption" tone="secondary">
                  {`Las carreras y ponderaciones de ${ADMISSION_PROCESS_YEAR} pueden ser distintas.`}
                </AppText>
              ) : null}
            </View>
          </AppCard>
        )}
        {isCatalogueEmpty ? (
          <AppText variant="caption" tone="warning">
            El catálogo está vacío; se muestran únicamente carreras personalizadas.
          </AppText>
        ) : null}
        <SearchInput
          size="lg"
          value={search.text}
          onChangeText={search.setText}
          loading={search.isSearching}
          placeholder="Carrera, universidad, código, sede..."
          accessibilityLabel="Buscar por carrera, universidad, código, sede, ciudad o región"
        />
        {search.isTooShort ? (
          <AppText variant="caption" tone="secondary">
            Escribe al menos 3 letras para buscar coincidencias.
          </AppText>
        ) : null}
        <View style={styles.toolbar}>
          <View style={styles.fill} aria-live="polite">
            <AppText variant="label">{counted(shown.length, kind, `${kind}s`)}</AppText>
            <AppText variant="caption" tone="secondary">{`Orden: ${SORT_LABELS[settings.sortKey]}`}</AppText>
          </View>
          <PrimaryButton
            size="sm"
            variant={filters > 0 ? 'primary' : 'secondary'}
            leadingIcon="filter"
            fullWidth={false}
            label={filters > 0 ? `Filtros (${filters})` : 'Filtros'}
            onPress={onFilter}
          />
        </View>
        {areSuggestions ? (
          <AppText variant="caption" tone="secondary">
            No encontramos la frase exacta. Estas carreras coinciden de forma aproximada con tu búsqueda.
          </AppText>
        ) : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  content: {
    width: '100%',
    maxWidth: responsiveMaxWidths.wide,
    alignSelf: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.lg,
    paddingTop: spacing.lg,
    paddingBottom: spacing.sm,
  },
  banner: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  fill: { flex: 1 },
  toolbar: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
});
