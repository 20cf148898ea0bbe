import type { RoomState } from '#shared/rooms/state';

/** Furnished rooms for previews of the pack. */
export const SAMPLES: Record<string, Partial<RoomState>> = {
  full: {
    items: [
      { id: 'fern', x: 2190, y: 1345 },
      { id: 'mushrooms', x: 420, y: 1320 },
      { id: 'backpack', x: 1830, y: 1330 },
      { id: 'lantern', x: 2020, y: 1300 },
      { id: 'wildflowers', x: 560, y: 1385 },
      { id: 'fox_plush', x: 1010, y: 1180 },
      { id: 'kettle', x: 1570, y: 1136 },
      { id: 'tin_mug', x: 1664, y: 1136 },
    ],
  },
  autumn: {
    slots: {
      view: { id: 'sea_cliff' },
      shell: { id: 'autumn_wood' },
      tree: { id: 'birches' },
      bed: { id: 'hammock' },
      campfire: { id: 'fire_bowl' },
      chair: { id: 'camp_chair' },
      lights: { id: 'paper_lanterns' },
      shelf: { id: 'crate_table' },
    },
  },
  winter: {
    slots: {
      view: { id: 'northern_lights' },
      shell: { id: 'snow_field' },
      tree: { id: 'big_pine' },
      bed: { id: 'dome_tent' },
      rug: { id: null },
    },
  },
};
