import { type Pack, slotsFor } from '../pack';
import { VANISHING } from '../stage';
import { beds } from './beds';
import { chairs } from './chairs';
import { allCurtains } from './curtains';
import { floorItems } from './floorItems';
import { lamps } from './lamps';
import { lights } from './lights';
import { rugs } from './rugs';
import { shells } from './shells';
import { shelves } from './shelves';
import { scene } from './stage';
import { surfaceItems } from './surfaceItems';
import { views } from './views';
import { wallItems } from './wallItems';

const pieces = [
  ...views,
  ...shells,
  ...allCurtains,
  ...rugs,
  ...beds,
  ...shelves,
  ...chairs,
  ...lamps,
  ...lights,
  ...floorItems,
  ...surfaceItems,
  ...wallItems,
];

const slot = slotsFor(pieces);

/** An attic with a window on a lake. */
export const cozy: Pack = {
  id: 'cozy',
  place: 'a cosy attic room',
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
  floorAreas: [
    [
      [0, 1036],
      [2560, 1036],
      [2560, 1440],
      [0, 1440],
    ],
  ],
  wallAreas: [
    [
      [0, 815],
      [698, 215],
      [1862, 215],
      [2560, 815],
      [2560, 985],
      [0, 985],
    ],
  ],
  horizon: VANISHING.y,
  overlay: { day: '#f3ead8', dusk: '#5a3a50', night: '#1d1c33' },
  scene,
  pieces,
};
