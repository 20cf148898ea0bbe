import type { Ground } from './ground';

/** Of the faces of a block, in the game's order, those that are walls. */
const FACINGS = [undefined, undefined, 'north', 'south', 'west', 'east'];
const NOTHING = { id: -1, data: 0 };

/** Ladders stand at walls alone. */
export function addLadders(ground: Ground) {
  ground.server.onItemPlace(
    'ladder',
    ({ direction }) => {
      const facing = FACINGS[direction];
      return facing ? ground.placed('ladder', { facing, waterlogged: false }) : NOTHING;
    },
    false,
  );
}
