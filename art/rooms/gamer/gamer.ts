/*
 * Joins the room's pieces into one list, has indoors turn that list into the slots and other
 * shared fields of a pack, and adds what belongs to this room alone.
 */
import { indoors } from '../indoors';
import type { Pack } from '../pack';
import { corners } from '../piece';
import { desks } from './desks';
import { allCurtains, rugs } from './fabrics';
import { floorItems } from './floorItems';
import { allLights, lamps } from './lamps';
import { places } from './places';
import { beds, chairs } from './seats';
import { shells } from './shells';
import { CEILING, SKIRTING, scene } from './stage';
import { surfaceItems } from './surfaceItems';
import { views } from './views';
import { wallItems } from './wallItems';

/**
 * The first piece of a slot may matter to indoors, so keep the order when adding a group.
 */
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

/**
 * The slots are split off so that only the shelf's label changes. The rest is spread first in the
 * pack, so the fields written after it win.
 */
const { slots, ...room } = indoors(pieces);

/** A gaming room high above the city. */
export const gamer: Pack = {
  ...room,
  id: 'gamer',
  place: 'the gaming den above the city',
  slots: { ...slots, shelf: { ...slots.shelf, label: 'Desk' } },
  wallAreas: [corners([0, CEILING + 20, 2560, SKIRTING - CEILING - 20])],
  overlay: { day: '#e4dff0', dusk: '#54385c', night: '#191730' },
  scene,
  places,
};
