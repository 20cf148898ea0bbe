import type { RoomPresetId } from './names';

export const ROOM_PRESET_LABEL = {
  cozy: 'Cozy',
  gamer: 'Gamer',
  forest: 'Forest',
} as const satisfies Record<RoomPresetId, string>;
