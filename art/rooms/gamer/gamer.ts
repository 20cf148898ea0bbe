import { type Pack, slotsFor } from '../pack';
import { VANISHING } from '../stage';
import { desks } from './desks';
import { allCurtains, rugs } from './fabrics';
import { floorItems } from './floorItems';
import { allLights, lamps } from './lamps';
import { beds, chairs } from './seats';
import { shells } from './shells';
import { CEILING, SKIRTING, scene } from './stage';
import { surfaceItems } from './surfaceItems';
import { views } from './views';
import { wallItems } from './wallItems';

const pieces = [
  ...views,
  ...shells,
  ...allCurtains,
  ...allLights,
  ...rugs,
  ...desks,
  ...chairs,
  ...beds,
  ...lamps,
  ...floorItems,
  ...surfaceItems,
  ...wallItems,
];

const slot = slotsFor(pieces);

/** A den high above the city. */
export const gamer: Pack = {
  id: 'gamer',
  place: 'a gaming den above the city',
  canvas: [2560, 1440],
  avatar: { x: 1280, y: 1372, height: 820 },
  slots: {
    view: slot('view', 0, 'room', {}),
    shell: slot('shell', 10, 'room', {}),
    curtains: slot('curtains', 20, 'fabrics'),
    lights: slot('lights', 25, 'room'),
    shelf: slot('shelf', 30, 'furniture', { optional: true, label: 'Desk' }),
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
      [0, CEILING + 20],
      [2560, CEILING + 20],
      [2560, SKIRTING],
      [0, SKIRTING],
    ],
  ],
  horizon: VANISHING.y,
  overlay: { day: '#e4dff0', dusk: '#54385c', night: '#191730' },
  scene,
  pieces,
};
