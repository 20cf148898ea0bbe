import { indoors } from '../indoors';
import type { Pack } from '../pack';
import { beds } from './beds';
import { chairs } from './chairs';
import { allCurtains } from './curtains';
import { floorItems } from './floorItems';
import { lamps } from './lamps';
import { lights } from './lights';
import { places } from './places';
import { rugs } from './rugs';
import { shells } from './shells';
import { shelves } from './shelves';
import { SLOPE, scene } from './stage';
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

/** The left end of the wall right below the beam, where the roof ends. */
const UNDER_ROOF = Math.round(SLOPE.top[0] * (1 - 215 / SLOPE.foot[1]));

/** An attic with a view of a lake. */
export const cozy: Pack = {
  ...indoors(pieces),
  id: 'cozy',
  place: 'the cosy attic room',
  wallAreas: [
    [
      [0, SLOPE.foot[1]],
      [UNDER_ROOF, 215],
      [2560 - UNDER_ROOF, 215],
      [2560, SLOPE.foot[1]],
      [2560, 985],
      [0, 985],
    ],
  ],
  overlay: { day: '#f3ead8', dusk: '#5a3a50', night: '#1d1c33' },
  scene,
  places,
};
