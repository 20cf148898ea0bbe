import { existsSync, readdirSync } from 'node:fs';
import { expect, test } from 'vitest';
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

test.each(packs)('her bust ends where the room of %s does', (id) => {
  const { avatar, canvas } = readPack(id);
  expect(avatar.y).toBe(canvas[1]);
});
