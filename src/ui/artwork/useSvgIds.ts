import { useId } from 'react';

export type SvgIds = (name: string) => string;

/** Names for gradients of one drawn instance: in a browser, ids are shared by the whole page. */
export function useSvgIds(): SvgIds {
  const instance = useId().replace(/\W/g, '');
  return (name) => `${name}-${instance}`;
}
