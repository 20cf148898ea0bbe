import { randomUUID } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { atlasOf, drawSkin, fromHex } from 'mosaicer';
import { beforeEach, expect, test, vi } from 'vitest';
import { skinPendingOf } from '#shared/character';
import { getCharacter, saveCharacter } from '../../../companions/characters';
import { testAccount } from '../../../companions/cloud/testAccount';
import { applyPortrait } from '../../../companions/portraits/versions';
import { paintFallbackSkin } from '../../../companions/skins/paint';
import { applyPng, removePng } from '../../../companions/skins/store';
import { testCompanion } from '../../../companions/testCompanion';
import { getClient } from '../../../hosted/client';
import { paths } from '../../../profile/paths';
import { ensureMinecraftSkin, generateSkinForCharacter } from './generation';

vi.mock('../../../companions/skins/paint', { spy: true });

const account = testAccount();
const when = '/generate/skin';
const asked = () => account.cloud.requests.filter(({ path }) => path === when).length;
beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.mocked(paintFallbackSkin).mockClear();
});

/** A companion with a portrait, whose skin is still pending. */
async function newcomer(fields = {}): Promise<string> {
  const { id } = await saveCharacter(
    testCompanion({ metadata: { skin_pending: true }, ...fields }),
  );
  await applyPortrait(id, await readFile('src/renderer/public/img/art/anime-female.png'));
  return id;
}

async function atlas() {
  const [skin, cloth] = [fromHex('#F8C29C'), fromHex('#3F8C80')];
  const look = { skin, eyes: cloth, clothes: { colour: cloth }, trousers: cloth, shoes: skin };
  return { png_base64: (await atlasOf(drawSkin(look, 'classic'))).toString('base64') };
}

test('a missing skin is drawn once, even for simultaneous requests', async () => {
  const id = await newcomer();
  account.cloud.answer(await atlas(), { when });
  const [first, second] = await Promise.all([ensureMinecraftSkin(id), ensureMinecraftSkin(id)]);
  expect(first).toMatchObject({ outcome: 'generated', skin: { source: 'upload' } });
  expect(second).toEqual(first);
  expect(asked()).toBe(1);
  const her = await getCharacter(id);
  expect(her && skinPendingOf(her)).toBe(false);
  expect((await ensureMinecraftSkin(id)).outcome).toBe('skipped');
});

test('a skin requested while a simple one is painted is still drawn', async () => {
  const id = await newcomer({ metadata: {} });
  account.cloud.answer(await atlas(), { when });
  const painted = ensureMinecraftSkin(id);
  await vi.waitFor(() => expect(paintFallbackSkin).toHaveBeenCalled());
  const drawn = generateSkinForCharacter(id);
  expect((await painted).outcome).toBe('skipped');
  expect(await drawn).toMatchObject({ outcome: 'generated' });
});

test('if drawing fails, a skin is painted from the portrait, and the next run tries again', async () => {
  const id = await newcomer();
  account.cloud.fail(429, {}, { when });
  expect(await ensureMinecraftSkin(id)).toMatchObject({
    outcome: 'daily_limit',
    skin: { source: 'upload' },
  });
  const her = await getCharacter(id);
  expect(her && skinPendingOf(her)).toBe(true);
  expect((await ensureMinecraftSkin(id)).outcome).toBe('skipped');

  // An empty atlas is a final failure.
  account.cloud.answer({ png_base64: 'bm9ib2R5' }, { when });
  expect((await generateSkinForCharacter(id)).outcome).toBe('failed');
  const settled = await getCharacter(id);
  expect(settled && skinPendingOf(settled)).toBe(false);
});

test('without an account, or for another user’s companion, no drawn skin is requested', async () => {
  const foreign = await newcomer({ owner: randomUUID() });
  expect((await generateSkinForCharacter(foreign)).outcome).toBe('not_allowed');
  const own = await newcomer();
  await (await getClient()).auth.signOut();
  const result = await ensureMinecraftSkin(own);
  expect(result).toMatchObject({ outcome: 'not_signed_in', skin: { source: 'upload' } });
  expect(asked()).toBe(0);
});

test('a skin that the user chooses during the drawing is kept', async () => {
  const id = await newcomer();
  const { png_base64 } = await atlas();
  const chosen = await drawSkin(
    {
      skin: fromHex('#B0714C'),
      eyes: fromHex('#000000'),
      clothes: { colour: fromHex('#FFFFFF') },
      trousers: fromHex('#000000'),
      shoes: fromHex('#000000'),
    },
    'slim',
  ).toPng();
  const until = vi
    .waitFor(() => expect(asked()).toBe(1))
    .then(async () => {
      await removePng(id);
      await applyPng(id, chosen, { source: 'upload' });
    });
  account.cloud.answer({ png_base64 }, { when, until });
  expect(await generateSkinForCharacter(id)).toEqual({
    outcome: 'skipped',
    skin: (await getCharacter(id))?.skin,
  });
  expect(await readFile(paths.skinPngPath(id))).toEqual(chosen);
});
