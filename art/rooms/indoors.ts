import { type Pack, slotsFor } from './pack';
import { corners, type Piece } from './piece';
import { VANISHING } from './stage';

/** What all rooms with walls and a window have in common. */
export function indoors(pieces: readonly Piece[]) {
  const slot = slotsFor(pieces);
  return {
    canvas: [2560, 1440],
    avatar: { x: 1280, y: 1372, height: 820 },
    slots: {
      view: slot('view', 0, 'room', {}),
      shell: slot('shell', 10, 'room', {}),
      curtains: slot('curtains', 20, 'fabrics'),
      lights: slot('lights', 25, 'room'),
      shelf: slot('shelf', 30, 'furniture'),
      rug: slot('rug', 40, 'fabrics'),
      bed: slot('bed', 45, 'furniture'),
      lamp: slot('lamp', 50, 'furniture'),
      chair: slot('chair', 55, 'furniture', {}),
    },
    floorAreas: [corners([0, 1036, 2560, 404])],
    horizon: VANISHING.y,
    pieces,
  } satisfies Partial<Pack>;
}
