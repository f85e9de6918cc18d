import { useCallback, useRef, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { careerKey } from '#/admission/engine/career';
import type { CareerExplorerItem } from '#/admission/engine/explorer/careerExplorer';
import { useStack } from '#/routes/useStack';
import { palette, spacing } from '#/theme';
import { useTextScale } from '#/ui/AppText';
import { Outcome } from '#/ui/Outcome';
import { responsiveMaxWidths, useResponsiveLayout } from '#/ui/responsive';
import { ScreenContainer } from '#/ui/ScreenContainer';
import { EmptyState } from '#/ui/states/EmptyState';
import { useCareerColumns } from '../useCareerColumns';
import { CareerCard, careerCardHeight, MAX_FONT_SCALE } from './CareerCard';
import { ExplorerHeading } from './ExplorerHeading';
import { FilterSheet } from './FilterSheet';
import { useCareerSearch } from './useCareerSearch';
import type { useExplorerItems } from './useExplorerItems';
import { useTargetToggle } from './useTargetToggle';

const keyOf = ({ source, id }: CareerExplorerItem) => careerKey(source, id);

export function CareerList({ explorer }: { explorer: ReturnType<typeof useExplorerItems> }) {
  const { items, catalogue, targets } = explorer;
  const { push } = useStack();
  const { fontScale } = useResponsiveLayout();
  const scale = useTextScale();
  const search = useCareerSearch(items);
  const { toggle, busy, failure } = useTargetToggle(targets);
  const [isFiltering, setIsFiltering] = useState(false);

  /** The rows begin below the heading. */
  const headingHeight = useRef(0);
  const columns = useCareerColumns();
  const height = careerCardHeight(scale * Math.min(fontScale, MAX_FONT_SCALE));
  const open = useCallback(
    ({ id, source }: CareerExplorerItem) => push('CareerDetail', { careerId: id, source }),
    [push],
  );
  const renderItem = useCallback(
    ({ item }: { item: CareerExplorerItem }) => (
      <CareerCard
        item={item}
        grid={columns > 1}
        scale={scale}
        height={height}
        saving={busy.has(keyOf(item))}
        onOpen={open}
        onToggleTarget={toggle}
      />
    ),
    [columns, scale, height, busy, open, toggle],
  );
  return (
    <ScreenContainer scroll={false} safeAreaColor={palette.navyDark}>
      <FlatList
        key={columns}
        data={search.shown}
        extraData={renderItem}
        keyExtractor={keyOf}
        renderItem={renderItem}
        numColumns={columns}
        columnWrapperStyle={columns > 1 ? styles.row : undefined}
        getItemLayout={
          columns > 1
            ? undefined
            : (_rows, index) => ({ length: height, offset: headingHeight.current + height * index, index })
        }
        initialNumToRender={6}
        maxToRenderPerBatch={8}
        updateCellsBatchingPeriod={40}
        windowSize={7}
        removeClippedSubviews={columns === 1}
        keyboardShouldPersistTaps="handled"
        style={styles.list}
        contentContainerStyle={styles.content}
        ListHeaderComponent={
          <ExplorerHeading
            search={search}
            listYear={catalogue.catalogCareers[0]?.processYear}
            isCatalogueEmpty={catalogue.catalogCareers.length === 0 && items.length > 0}
            onFilter={() => setIsFiltering(true)}
            onLayout={({ nativeEvent }) => {
              headingHeight.current = nativeEvent.layout.height;
            }}
          />
        }
        ListEmptyComponent={
          items.length === 0 ? (
            <EmptyState
              title="Catálogo vacío"
              description="Aún no hay carreras importadas. Puedes crear una alternativa sin presentarla como oficial."
              actionLabel="Crear carrera personalizada"
              onAction={() => push('CustomCareerEditor')}
            />
          ) : (
            <EmptyState
              variant="search"
              title="Sin resultados"
              description="Prueba otro nombre, universidad, ciudad o combinación de filtros."
              actionLabel="Limpiar búsqueda y filtros"
              onAction={search.clear}
            />
          )
        }
      />
      {/* Below the list: above it, nobody who has scrolled would see it. */}
      {failure ? (
        <View style={styles.failure}>
          <Outcome tone="danger" text={failure} />
        </View>
      ) : null}
      <FilterSheet
        visible={isFiltering}
        onClose={() => setIsFiltering(false)}
        items={items}
        catalogue={catalogue}
        settings={search.settings}
        onChoose={search.setSettings}
      />
    </ScreenContainer>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  content: { paddingBottom: spacing.xxxl },
  row: {
    width: '100%',
    maxWidth: responsiveMaxWidths.wide,
    alignSelf: 'center',
    paddingHorizontal: spacing.lg - spacing.sm,
  },
  failure: { padding: spacing.md },
});
