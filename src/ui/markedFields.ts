import { NavigationContext } from '@react-navigation/native';
import { type RefObject, useCallback, useContext, useEffect, useState } from 'react';
import type { HostInstance } from 'react-native';

/** The fields that show an error, and whether their screen is in front: forms on covered screens keep their errors. */
const marked = new Map<HostInstance, () => boolean>();

/** Lets `focusFirstMarked` find what shows an error. Give it `tabIndex={-1}` where it takes no focus by itself. */
export function useMarked(isMarked: boolean, ref: RefObject<HostInstance | null>) {
  const navigation = useContext(NavigationContext);
  useEffect(() => {
    const element = ref.current;
    if (!isMarked || !element) return undefined;
    marked.set(element, () => navigation?.isFocused() ?? true);
    return () => {
      marked.delete(element);
    };
  }, [isMarked, ref, navigation]);
}

const FOLLOWS = 4;

/** Gives a function that focuses the first field with an error, once the errors are drawn. */
export function useRefusal() {
  const [refusals, setRefusals] = useState(0);
  useEffect(() => {
    if (refusals > 0) focusFirstMarked();
  }, [refusals]);
  return useCallback(() => setRefusals((count) => count + 1), []);
}

function focusFirstMarked() {
  const [first] = [...marked]
    .filter(([, isInFront]) => isInFront())
    .map(([element]) => element)
    .sort((one, other) => (one.compareDocumentPosition(other) & FOLLOWS ? -1 : 1));
  first?.focus();
}
