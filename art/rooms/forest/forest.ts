/*
 * Assembles the forest pack from the lists of pieces that the neighbouring modules export. The
 * lists are joined once, and the same array feeds both slotsFor and the pack itself, so a slot
 * cannot be built from a different set. FIELD bounds the floor area from above.
 */
import { type Pack, slotsFor } from '../pack';
import { HER_PLACE, VANISHING } from '../stage';
import { blankets, lights, tables } from './comforts';
import { fires } from './fires';
import { floorItems } from './floorItems';
import { places } from './places';
import { seats } from './seats';
import { shells } from './shells';
import { FIELD, scene } from './stage';
import { surfaceItems } from './surfaceItems';
import { tents } from './tents';
import { trees } from './trees';
import { views } from './views';

/**
 * A new list of pieces has to be added here, as this array is the only route from those modules
 * into the pack.
 */
const pieces = [
  ...views,
  ...shells,
  ...lights,
  ...trees,
  ...blankets,
  ...tents,
  ...seats,
  ...tables,
  ...fires,
  ...floorItems,
  ...surfaceItems,
];

const slot = slotsFor(pieces);

/** A camp under the open sky. */
export const forest: Pack = {
  id: 'forest',
  place: 'a camp at the edge of a forest',
  canvas: [2560, 1440],
  avatar: HER_PLACE,
  slots: {
    view: slot('view', 0, {}),
    shell: slot('shell', 10, { group: 'room', label: 'Ground' }),
    lights: slot('lights', 15),
    tree: slot('tree', 20),
    rug: slot('rug', 25),
    bed: slot('bed', 30, { optional: true, group: 'fabrics', label: 'Tent' }),
    chair: slot('chair', 35, {}),
    shelf: slot('shelf', 45, { optional: true, label: 'Table' }),
    campfire: slot('campfire', 50),
  },
  floorAreas: [
    [
      [0, FIELD],
      [2560, FIELD],
      [2560, 1440],
      [0, 1440],
    ],
  ],
  horizon: VANISHING.y,
  overlay: { day: '#eaf0dc', dusk: '#5a3a50', night: '#141a30' },
  scene,
  pieces,
  places,
};
