import type { McWorldState } from '#shared/minecraft/world';
import { useWorld } from '../worlds';

/** The world that the user has open to others; undefined while nobody has looked. */
export const useLan = () => useWorld('minecraft') as McWorldState | undefined;
