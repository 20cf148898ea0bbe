import type { DstWorldState } from '#shared/dontstarve/world';
import { useWorld } from '../worlds';

/** The world that the user hosts; undefined while nobody has looked. */
export const useDstWorld = () => useWorld('dontstarve') as DstWorldState | undefined;
