import type { DstWorldState } from '#shared/dontstarve/world';
import { useWorld } from '../worlds';

/** Returns the world that the user hosts; `undefined` until checked. */
export const useDstWorld = () => useWorld('dontstarve') as DstWorldState | undefined;
