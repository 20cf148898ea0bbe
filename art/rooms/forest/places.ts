import type { Places } from '../pack';

/** The starting place of each item. All are visible on every desktop, and don't overlap. */
export const places: Places = {
  // The ground
  fern: [865, 990],
  mushrooms: [650, 1432],
  backpack: [1760, 1430],
  lantern: [2140, 1430],
  log_pile: [755, 950],
  cooler: [460, 1290],
  boulder: [640, 985],
  wildflowers: [965, 950],
  canoe_paddle: [2160, 1275],
  guitar: [979, 1244],
  fox_plush: [1980, 1430],
  cushion: [812, 1436],
  // The table
  kettle: [1612, 1136],
  tin_mug: [1684, 1136],
  // The tent
  owl_plush: [1885, 1196],
  field_guide: [1962, 1196],
  binoculars: [1819, 1191],
  candle_tin: [2018, 1196],
  // The grass
  marshmallows: [430, 1425],
  compass: [540, 1425],
  berry_bowl: [637, 1082],
  radio: [540, 1082],
};
