import type { Places } from '../pack';

/** The starting place of each item. All are visible on every desktop, and don't overlap. */
export const places: Places = {
  // The floor
  arcade_cabinet: [2087, 1240],
  bean_bag: [620, 1425],
  speaker: [1925, 1290],
  mini_fridge: [875, 1290],
  palm: [556, 1285],
  crate: [860, 1430],
  drum_pad: [1815, 1430],
  // The shelf over the desk
  robot: [1796, 600],
  trophy: [1900, 600],
  figure: [2000, 600],
  headset: [2120, 600],
  // The desk
  keyboard: [1913, 972],
  noodle_cup: [950, 784],
  soda_can: [905, 784],
  // The window sill
  cactus: [535, 784],
  console: [665, 784],
  gamepad: [810, 784],
  // The sofa
  cube_plush: [790, 1096],
  // The wall
  neon_star: [1284, 700],
  neon_bolt: [1535, 700],
  game_poster: [1232, 520],
  map_poster: [1430, 470],
  skateboard: [1640, 613],
  pixel_heart: [1440, 700],
  record_sleeves: [1960, 450],
};
