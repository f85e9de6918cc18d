import { useRef } from 'react';
import type { LayoutChangeEvent, ScrollView, ScrollViewProps } from 'react-native';
import { useReducedMotion } from '#/ui/useReducedMotion';

/** How much of the page may move for it: the answers above stay in sight. */
const SHARE = 1 / 4;

/** Scrolls on until something new can be seen to begin. Hand `reveal` to its `onLayout`. */
export function useReveal() {
  const reducesMotion = useReducedMotion();
  const scrollView = useRef<ScrollView>(null);
  const window = useRef({ top: 0, height: 0 });

  const reveal = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    const { top, height } = window.current;
    const y = layout.y + Math.min(layout.height, height * SHARE) - height;
    if (y > top) scrollView.current?.scrollTo({ y, animated: !reducesMotion });
  };
  const followed: ScrollViewProps = {
    onLayout: ({ nativeEvent }) => {
      window.current.height = nativeEvent.layout.height;
    },
    onScroll: ({ nativeEvent }) => {
      window.current.top = nativeEvent.contentOffset.y;
    },
    scrollEventThrottle: 100,
  };
  return { scrollView, followed, reveal };
}
