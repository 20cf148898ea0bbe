import type { McWorldState } from '#shared/minecraft/world';
import { useWorld } from '../worlds';

/** Returns the user's world that is open to LAN; `undefined` until checked. */
export const useLan = () => useWorld('minecraft') as McWorldState | undefined;
