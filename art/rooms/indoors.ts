import { type Pack, slotsFor } from './pack';
import { corners, type Piece } from './piece';
import { HER_PLACE, VANISHING } from './stage';

/** Returns what all rooms with walls and a window have in common. */
export function indoors(pieces: readonly Piece[]) {
  const slot = slotsFor(pieces);
  return {
    canvas: [2560, 1440],
    avatar: HER_PLACE,
    slots: {
      view: slot('view', 0, {}),
      shell: slot('shell', 10, {}),
      curtains: slot('curtains', 20),
      lights: slot('lights', 25),
      shelf: slot('shelf', 30),
      rug: slot('rug', 40),
      bed: slot('bed', 45),
      lamp: slot('lamp', 50),
      chair: slot('chair', 55, {}),
    },
    floorAreas: [corners([0, 1036, 2560, 404])],
    horizon: VANISHING.y,
    pieces,
  } satisfies Partial<Pack>;
}
