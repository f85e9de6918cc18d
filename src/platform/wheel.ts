const isScroller = (element: Element) =>
  element.scrollHeight > element.clientHeight && /auto|scroll/.test(getComputedStyle(element).overflowY);

function scrollerAround(element: Element | null) {
  for (let around = element; around; around = around.parentElement) if (isScroller(around)) return around;
  return undefined;
}

/** Lets the mouse wheel scroll the content also while the pointer is over a bar, where browsers scroll nothing. */
function scrollContent({ target, ctrlKey, deltaY }: WheelEvent) {
  if (ctrlKey || scrollerAround(target as Element)) return;
  scrollerAround(document.elementFromPoint(innerWidth / 2, innerHeight / 2))?.scrollBy(0, deltaY);
}

export function enableWheelScrolling() {
  document.addEventListener('wheel', scrollContent, { passive: true });
  return () => document.removeEventListener('wheel', scrollContent);
}
