import type { RoomState } from '#shared/rooms/state';

/** Furnished rooms for previews of the pack. */
export const SAMPLES: Record<string, Partial<RoomState>> = {
  full: {
    items: [
      { id: 'neon_star', x: 1610, y: 560 },
      { id: 'game_poster', x: 1240, y: 560 },
      { id: 'pixel_heart', x: 300, y: 590 },
      { id: 'robot', x: 1780, y: 600 },
      { id: 'trophy', x: 1880, y: 600 },
      { id: 'cube_plush', x: 1990, y: 600 },
      { id: 'figure', x: 2100, y: 600 },
      { id: 'cactus', x: 600, y: 784 },
      { id: 'console', x: 800, y: 784 },
      { id: 'soda_can', x: 2060, y: 972 },
      { id: 'noodle_cup', x: 1790, y: 972 },
      { id: 'palm', x: 2350, y: 1340 },
      { id: 'speaker', x: 2010, y: 1240 },
      { id: 'bean_bag', x: 690, y: 1400 },
      { id: 'arcade_cabinet', x: 190, y: 1200 },
    ],
  },
  other: {
    slots: {
      view: { id: 'harbour' },
      shell: { id: 'brick_loft' },
      lights: { id: 'hex_lights' },
      rug: { id: 'hex_rug' },
      shelf: { id: 'corner_desk' },
      chair: { id: 'egg_chair' },
      lamp: { id: 'lava_lamp' },
      curtains: { id: null },
    },
    items: [
      { id: 'skateboard', x: 260, y: 760 },
      { id: 'map_poster', x: 1340, y: 500 },
      { id: 'headset', x: 1790, y: 600 },
      { id: 'gamepad', x: 1940, y: 600 },
      { id: 'keyboard', x: 2110, y: 600 },
      { id: 'mini_fridge', x: 2360, y: 1190 },
      { id: 'drum_pad', x: 2160, y: 1400 },
      { id: 'crate', x: 200, y: 1330 },
    ],
  },
};
