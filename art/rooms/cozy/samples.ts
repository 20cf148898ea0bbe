import type { RoomState } from '#shared/rooms/state';

/** Rooms to look at while the pack is being drawn. */
export const SAMPLES: Record<string, Partial<RoomState>> = {
  full: {
    items: [
      { id: 'wall_clock', x: 1712, y: 484 },
      { id: 'moon_print', x: 2030, y: 520 },
      { id: 'fern_print', x: 392, y: 760 },
      { id: 'book_row', x: 1590, y: 562 },
      { id: 'mug', x: 1724, y: 562 },
      { id: 'succulent', x: 1860, y: 562 },
      { id: 'bear_plush', x: 1560, y: 744 },
      { id: 'photo_frame', x: 1680, y: 744 },
      { id: 'teapot', x: 1790, y: 744 },
      { id: 'candle_jar', x: 1900, y: 744 },
      { id: 'book_stack', x: 840, y: 836 },
      { id: 'monstera', x: 2250, y: 1345 },
      { id: 'lantern', x: 1010, y: 1210 },
      { id: 'yarn_basket', x: 900, y: 1330 },
      { id: 'floor_cushion', x: 590, y: 1365 },
    ],
  },
  first: {
    slots: {
      view: { id: 'view_blank' },
      shell: { id: 'blank_room' },
      chair: { id: 'plain_armchair' },
      rug: { id: null },
      curtains: { id: null },
      shelf: { id: null },
      bed: { id: null },
      lamp: { id: null },
    },
  },
};
