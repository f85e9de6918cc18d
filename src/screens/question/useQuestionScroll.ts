import { useRef } from 'react';
import type { LayoutChangeEvent, ScrollView, ScrollViewProps } from 'react-native';
import { useReducedMotion } from '#/ui/useReducedMotion';

/** How much of the window something new may take at first: the answers above it stay in sight. */
const SHARE = 1 / 4;

export function useQuestionScroll() {
  const reducesMotion = useReducedMotion();
  const scrollView = useRef<ScrollView>(null);
  const window = useRef({ top: 0, height: 0 });

  const followed: ScrollViewProps = {
    onLayout: ({ nativeEvent }) => {
      window.current.height = nativeEvent.layout.height;
    },
    onScroll: ({ nativeEvent }) => {
      window.current.top = nativeEvent.contentOffset.y;
    },
    scrollEventThrottle: 100,
  };
  /** Scrolls on until something new can be seen to begin; its `onLayout` calls it. */
  const reveal = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    const { top, height } = window.current;
    const y = layout.y + Math.min(layout.height, height * SHARE) - height;
    if (y > top) scrollView.current?.scrollTo({ y, animated: !reducesMotion });
  };
  const toTop = () => {
    if (window.current.top > 0) scrollView.current?.scrollTo({ y: 0, animated: false });
  };
  return { scrollView, followed, reveal, toTop };
}
