import { useCallback, useDeferredValue, useRef, useState } from 'react';
import { type ScrollView, StyleSheet } from 'react-native';
import { withAppTheme } from '#/core/colorScheme';
import { useSettingsStore } from '#/core/settingsStore';
import type { PracticeFilterId } from '#/study/practice/practiceSubjects';
import { palette, spacing } from '#/theme';
import { ResponsiveContainer } from '#/ui/ResponsiveContainer';
import { useResponsiveLayout } from '#/ui/responsive';
import { ScreenContainer } from '#/ui/ScreenContainer';
import { SearchInput } from '#/ui/SearchInput';
import { useHasLargeText } from '#/ui/useHasLargeText';
import { useReducedMotion } from '#/ui/useReducedMotion';
import { PracticeFilters } from './PracticeFilters';
import { PracticeHeader } from './PracticeHeader';
import { RecommendedPractice } from './RecommendedPractice';
import { SubjectList } from './SubjectList';

export const PracticeScreen = withAppTheme(function PracticeScreen() {
  const { width, fontScale } = useResponsiveLayout();
  const textSize = useSettingsStore((state) => state.textSize);
  const compact = useHasLargeText() || width < 440;
  const reducesMotion = useReducedMotion();
  const scrollView = useRef<ScrollView>(null);
  const filters = useRef<ScrollView>(null);

  const [search, setSearch] = useState('');
  const [filter, setFilter] = useState<PracticeFilterId>('all');
  const resetFilters = useCallback(() => {
    setSearch('');
    setFilter('all');
    filters.current?.scrollTo({ x: 0, animated: !reducesMotion });
  }, [reducesMotion]);
  const showFailed = useCallback(() => {
    setFilter('failed');
    filters.current?.scrollToEnd({ animated: !reducesMotion });
    scrollView.current?.scrollTo({ y: 0, animated: !reducesMotion });
  }, [reducesMotion]);

  return (
    <ScreenContainer scrollRef={scrollView} safeAreaColor={palette.navyDark} accessibilityLabel="Pantalla Practicar">
      <PracticeHeader isTall={width < 380 || fontScale >= 1.35 || textSize === 'extra_large'} />
      <ResponsiveContainer contentStyle={styles.content}>
        <SearchInput
          value={search}
          onChangeText={setSearch}
          size="lg"
          placeholder="Buscar asignatura o tema"
          accessibilityLabel="Buscar asignatura o tema"
        />
        <PracticeFilters ref={filters} value={filter} onChange={setFilter} />
        <SubjectList search={useDeferredValue(search)} filter={filter} compact={compact} resetFilters={resetFilters} />
        <RecommendedPractice compact={compact} onShowAll={showFailed} />
      </ResponsiveContainer>
    </ScreenContainer>
  );
});

const styles = StyleSheet.create({
  /** The cards cover the end of the header. */
  content: { gap: spacing.md, marginTop: -30, paddingHorizontal: spacing.lg, paddingBottom: spacing.xxl },
});
