import { existsSync, readdirSync } from 'node:fs';
import { expect, test } from 'vitest';
import { stageViewport } from '#shared/rooms/drawing/viewport';
import { addItem } from '#shared/rooms/edits';
import { defaultRoomState } from '#shared/rooms/state';
import { PACKS } from './pack';
import { readPack } from './preview';

const packs = readdirSync(PACKS).filter((name) => !name.startsWith('_'));

test.each(packs)('the pack %s has every picture that its manifest names', (id) => {
  const manifest = readPack(id);
  const pictures = manifest.components.flatMap(({ frames }) =>
    Object.values(frames).flatMap((frame) =>
      frame ? [frame.src, frame.mask, frame.glow, frame.glass] : [],
    ),
  );
  const missing = pictures.filter((path) => path && !existsSync(`${PACKS}/${id}/${path}`));
  expect(missing).toEqual([]);
});

test.each(packs)('her bust ends where the room of %s does, and that fills wide displays', (id) => {
  const { avatar, canvas } = readPack(id);
  expect(avatar.y).toBe(canvas[1]);
  for (const [width, height] of [
    [3440, 1440],
    [3840, 1600],
  ] as const) {
    expect(stageViewport(canvas, avatar, width, height).width).toBeCloseTo(width);
  }
});

test.each(packs)('new items of the pack %s begin beside her, and beside the last one', (id) => {
  const manifest = readPack(id);
  const { avatar, components } = manifest;
  const items = components.filter(({ slot }) => slot === 'item');
  const added = items.reduce((room, item) => addItem(manifest, room, item.id).state, {
    ...defaultRoomState(manifest.id),
  }).items;
  const hidden = added.filter(
    ({ x }, at) =>
      items[at]?.placement === 'floor' && Math.abs(x - avatar.x) < 0.42 * avatar.height,
  );
  expect(hidden).toEqual([]);
  const piled = added.filter(({ x, y }, at) => {
    const last = added[at - 1];
    return last && Math.hypot(x - last.x, y - last.y) < 60;
  });
  expect(piled).toEqual([]);
});
