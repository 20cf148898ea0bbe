import { windowOf } from '../window';
import { FRAME, SILL, WINDOW } from './stage';

export const {
  hole: WINDOW_HOLE,
  blocks: WINDOW_BLOCKS,
  cards: windowCards,
} = windowOf({
  window: WINDOW,
  frame: FRAME,
  sill: SILL,
  bars: { upright: [WINDOW[2] / 3, (2 * WINDOW[2]) / 3], across: [178] },
});
