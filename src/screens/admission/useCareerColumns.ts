import { useResponsiveLayout } from '#/ui/responsive';

/** Wide windows show careers side by side. */
export function useCareerColumns() {
  const { windowClass } = useResponsiveLayout();
  return windowClass === 'expanded' || windowClass === 'large' ? 2 : 1;
}
