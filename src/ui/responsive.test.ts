import { getResponsiveLayout } from './responsive';

test.each([
  [349, 700, { windowClass: 'compact', isPhone: true, horizontalPadding: 16, columns: 1, contentMaxWidth: 349 }],
  [360, 800, { windowClass: 'compact', isPortrait: true, horizontalPadding: 20, columns: 1, contentMaxWidth: 360 }],
  [600, 600, { windowClass: 'medium', isTablet: true, isPortrait: true, horizontalPadding: 24, columns: 2 }],
  [840, 600, { windowClass: 'expanded', isLandscape: true, horizontalPadding: 32, contentMaxWidth: 960 }],
  [1100, 800, { windowClass: 'large', isLargeTablet: true, columns: 3, contentMaxWidth: 1180 }],
])('a window of %d by %d has the layout %j', (width, height, expected) => {
  expect(getResponsiveLayout({ width, height })).toMatchObject(expected);
});
