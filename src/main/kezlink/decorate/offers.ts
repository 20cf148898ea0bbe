import { paletteWords } from '#shared/rooms/colourWords';
import type { Component, RoomManifest } from '#shared/rooms/manifest';
import type { SlotId } from '#shared/rooms/names';
import { swatchesFor } from '#shared/rooms/palette';
import { plain } from '#shared/rooms/plain';
import { findComponent, patternsFor } from '#shared/rooms/resolve';

// What a room offers, in the words that the companion may use for it.

export const nameOf = ({ name }: Component): string => plain(name);

export const coloursOf = (component: Component) => paletteWords(swatchesFor(component));

export const colourList = (component: Component): string =>
  coloursOf(component)
    .map(({ word }) => word)
    .sort()
    .join(', ');

export const patternList = (manifest: RoomManifest, component: Component): string =>
  [...new Set(patternsFor(manifest, component).map(({ adjective }) => adjective))].join(', ');

export const optionsOf = (manifest: RoomManifest, slot: SlotId): Component[] =>
  (manifest.slots[slot]?.options ?? []).flatMap((id) => findComponent(manifest, id) ?? []);
