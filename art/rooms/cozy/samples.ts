import type { RoomState } from '#shared/rooms/state';

/** Furnished rooms for previews of the pack. */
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
  cabin: {
    slots: {
      view: { id: 'snowy_pines' },
      shell: { id: 'log_wall' },
      curtains: { id: 'short_curtains', tint: '#c97e62', pattern: 'gingham' },
      bed: { id: 'iron_bed' },
      shelf: { id: 'ladder_shelf' },
      chair: { id: 'rocking_chair' },
      lamp: { id: 'arc_lamp' },
      rug: { id: 'sheepskin' },
    },
    items: [
      { id: 'wreath', x: 1340, y: 560 },
      { id: 'book_row', x: 1700, y: 532 },
      { id: 'trailing_ivy', x: 1760, y: 672 },
      { id: 'globe', x: 1640, y: 672 },
      { id: 'radio', x: 1690, y: 820 },
      { id: 'guitar', x: 1130, y: 1130 },
      { id: 'log_basket', x: 950, y: 1290 },
    ],
  },
  garden: {
    slots: {
      view: { id: 'blossom' },
      shell: { id: 'plaster_attic' },
      curtains: { id: 'lace' },
      bed: { id: 'day_bed' },
      shelf: { id: 'bookcase' },
      chair: { id: 'plain_armchair' },
      lamp: { id: 'paper_lamp' },
      rug: { id: 'woven_runner' },
    },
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
