import { forgeHostBlock } from '#shared/minecraft/lanHost';
import { worldTooNewForKez } from '#shared/minecraft/versions';
import type { McWorldState } from '#shared/minecraft/world';
import { useWorld } from '../worlds';

/** The world that the user has open to others; undefined while nobody has looked. */
export const useLan = () => useWorld('minecraft') as McWorldState | undefined;

/** Returns whether companions can join the world, with or without their skins. */
export const isJoinable = (world?: McWorldState): boolean =>
  world?.kind === 'open' && !worldTooNewForKez(world.versionName) && !forgeHostBlock(world.host);
