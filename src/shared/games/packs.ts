import type { GameId } from './names';

interface GamePack {
  name: string;
  /** The approximate size of the download. */
  bytes: number;
  /** The files without which a pack counts as missing. */
  required: readonly string[];
}

const KB = 1024;
const MB = KB * KB;

/** The files that a game needs on the device before companions can play it. */
export const GAME_PACKS: Readonly<Record<GameId, GamePack>> = {
  minecraft: {
    name: 'Minecraft',
    bytes: 50 * MB,
    required: ['node_modules/mineflayer/package.json', 'node_modules/minecraft-data/package.json'],
  },
  stardew: {
    name: 'Stardew Valley',
    bytes: 110 * KB,
    required: [
      'assets/stardew-mod/KezCompanion/KezCompanion.dll',
      'assets/stardew-mod/KezCompanion/manifest.json',
    ],
  },
  dontstarve: {
    name: "Don't Starve Together",
    bytes: 38 * KB,
    required: [
      'assets/dst-mod/kez/modinfo.lua',
      'assets/dst-mod/kez/modmain.lua',
      'assets/dst-mod/kez/scripts/brains/kezbrain.lua',
      'assets/dst-mod/kez/scripts/kez/companion.lua',
    ],
  },
};

const packSizeMb = (bytes: number): number => Math.max(1, Math.round(bytes / MB));

/**
 * Returns a size as a number with its unit. `unitOf` chooses the unit, so that two sizes can share
 * one.
 */
export function packSizeParts(bytes: number, unitOf = bytes): { n: number; unit: 'KB' | 'MB' } {
  return unitOf < MB
    ? { n: Math.max(1, Math.round(bytes / KB)), unit: 'KB' }
    : { n: packSizeMb(bytes), unit: 'MB' };
}

export function packSizeLabel(bytes: number, unitOf = bytes): string {
  const { n, unit } = packSizeParts(bytes, unitOf);
  return `${n} ${unit}`;
}

export const packProgressPct = (received: number, total: number): number =>
  total > 0 ? Math.min(100, Math.max(0, Math.floor((received / total) * 100))) : 0;
