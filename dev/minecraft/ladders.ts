import type { Ground } from './ground';

/** The directions of a block's faces, in the game's order. Only walls have one. */
const FACINGS = [undefined, undefined, 'north', 'south', 'west', 'east'];
const NOTHING = { id: -1, data: 0 };

/** Lets players place ladders, only on walls. */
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
