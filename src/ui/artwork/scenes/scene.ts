import type { SvgIds } from '../useSvgIds';

export interface SceneProps {
  accent: string;
  secondary: string;
  ids: SvgIds;
}
