import type { Places } from '../pack';

/** The starting place of each item. All are visible on every desktop, and don't overlap. */
export const places: Places = {
  // The floor
  guitar: [1665, 1325],
  log_basket: [440, 1332],
  monstera: [2003, 1285],
  snake_plant: [949, 1271],
  yarn_basket: [850, 1330],
  lantern: [1672, 1425],
  floor_cushion: [600, 1430],
  footstool: [1810, 1335],
  toy_chest: [645, 1325],
  cat_bed: [1840, 1430],
  // The shelves
  book_row: [1735, 562],
  mug: [1545, 562],
  candle_jar: [1620, 562],
  trailing_ivy: [1861, 562],
  photo_frame: [1540, 744],
  teapot: [1640, 744],
  radio: [1770, 744],
  globe: [1880, 744],
  // The window sill
  succulent: [690, 836],
  book_stack: [800, 836],
  vase: [930, 836],
  // The bed
  bear_plush: [520, 950],
  rabbit_plush: [660, 950],
  // The wall
  fern_print: [405, 762],
  bunting: [1560, 420],
  mirror: [1393, 610],
  wreath: [1620, 544],
  wall_clock: [1835, 430],
  moon_print: [1958, 545],
};
