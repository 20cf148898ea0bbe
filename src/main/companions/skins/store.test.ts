import { randomUUID } from 'node:crypto';
import { existsSync } from 'node:fs';
import { readFile, writeFile } from 'node:fs/promises';
import sharp from 'sharp';
import { expect, onTestFinished, test, vi } from 'vitest';
import { skinPendingOf } from '#shared/character';
import { freshUserData } from '../../profile/freshUserData';
import { paths } from '../../profile/paths';
import { sha256Of } from '../../service/sha256';
import { getCharacter, patchCharacter, saveCharacter } from '../characters';
import { notePlaying } from '../playing';
import { testCompanion } from '../testCompanion';
import { applyPng, readSkinPng, removePng, settleSkins } from './store';

vi.mock('../characters', { spy: true });

freshUserData();

const pngOf = (width: number, height: number, background = '#c05030') =>
  sharp({ create: { width, height, channels: 4, background } })
    .png()
    .toBuffer();

test('a skin is stored with its username in the game, and can be removed', async () => {
  const { id } = await saveCharacter(testCompanion({ metadata: { skin_pending: true } }));
  const png = await pngOf(64, 64);
  await expect(applyPng(id, await pngOf(64, 32), { source: 'upload' })).rejects.toThrow('64×32');

  const kept = await applyPng(id, png, { source: 'upload', skinPending: true });
  expect(skinPendingOf(kept)).toBe(true);
  const worn = await applyPng(id, png, {
    source: 'username',
    mojangUsername: 'Notch',
    username: ' Alex ',
  });
  expect(worn).toMatchObject({ username: 'Alex', skin: { mojang_username: 'Notch' } });
  expect(skinPendingOf(worn)).toBe(false);
  expect(await readFile(paths.skinPngPath(id))).toEqual(png);
  expect((await applyPng(id, png, { source: 'upload' })).username).toBe('Alex');

  expect(await removePng(id)).toMatchObject({ source: 'none', png_sha256: null });
  expect(existsSync(paths.skinPngPath(id))).toBe(false);
  expect((await applyPng(id, png, { source: 'upload', username: '  ' })).username).toBeNull();
});

test('no skin is stored for a missing companion, and a late one doesn’t replace a newer choice', async () => {
  const { id } = testCompanion();
  const png = await pngOf(64, 64);
  await expect(applyPng(id, png, { source: 'upload' })).rejects.toThrow('not found');
  expect(existsSync(paths.skinPngPath(id))).toBe(false);

  await saveCharacter(testCompanion({ id }));
  const chosen = await applyPng(id, png, { source: 'upload' });
  const late = await pngOf(64, 64, '#0000ff');
  await applyPng(id, late, { source: 'upload', inPlaceOf: (skin) => skin.source === 'none' });
  expect((await getCharacter(id))?.skin).toEqual(chosen.skin);
  expect(await readFile(paths.skinPngPath(id))).toEqual(png);
});

test('a crash while a skin is saved is repaired at the next start', async () => {
  const { id } = await saveCharacter(testCompanion());
  const png = await pngOf(64, 64);
  const { skin } = await applyPng(id, png, { source: 'username', mojangUsername: 'Notch' });
  const newer = await pngOf(64, 64, '#0000ff');
  const change = { skin: { ...skin, source: 'upload', png_sha256: sha256Of(newer) } };
  const note = `${paths.skinPngPath(id)}.change.json`;
  const restart = async () => {
    await writeFile(note, JSON.stringify(change));
    await settleSkins();
    expect(existsSync(note)).toBe(false);
    return (await getCharacter(id))?.skin;
  };
  expect(await restart()).toEqual(skin);
  await writeFile(paths.skinPngPath(id), newer);
  expect(await restart()).toEqual(change.skin);
});

test('a skin’s picture is deleted only once the companion’s record is updated', async () => {
  const { id } = await saveCharacter(testCompanion());
  await applyPng(id, await pngOf(64, 64), { source: 'upload' });
  vi.mocked(patchCharacter).mockRejectedValueOnce(new Error('ENOSPC'));
  await expect(removePng(id)).rejects.toThrow('ENOSPC');
  expect(existsSync(paths.skinPngPath(id))).toBe(true);
  await removePng(id);
  expect(existsSync(paths.skinPngPath(id))).toBe(false);
});

test('a name in the game finds its companion’s skin, and an older build’s name only if unused', async () => {
  const dress = async (
    name: string,
    username: string | null,
    colour: string,
    id = randomUUID(),
  ) => {
    await saveCharacter(testCompanion({ id, name, username }));
    const png = await pngOf(64, 64, colour);
    await applyPng(id, png, { source: 'upload' });
    return png;
  };
  const sofia = await dress('Sofía', null, '#111111');
  expect(await readSkinPng('Sofa')).toEqual(sofia);
  const sofa = await dress('Sofa', null, '#222222');
  const steve = await dress('Tamsin', 'steve', '#333333');
  expect(await readSkinPng('Sofa')).toEqual(sofa);
  expect(await readSkinPng('sofia')).toEqual(sofia);
  expect(await readSkinPng('STEVE')).toEqual(steve);
  expect(await readSkinPng('Nobody')).toBeNull();

  // Two companions share a name: the game gets the skin of the one who plays, a page the one it
  // names.
  const id = randomUUID();
  const other = await dress('Steve', null, '#444444', id);
  expect(await readSkinPng('Steve', sha256Of(other))).toEqual(other);
  expect(await readSkinPng('Steve', sha256Of(steve))).toEqual(steve);
  onTestFinished(notePlaying(id, 'minecraft'));
  expect(await readSkinPng('Steve')).toEqual(other);
});
