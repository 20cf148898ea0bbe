import { mkdir, writeFile } from 'node:fs/promises';
import { dirname } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { coerceStardewAppearance, STARDEW_DEFAULT_APPEARANCE } from '#shared/stardew/farmer';
import { saveCharacter } from '../../companions/characters';
import { testAccount } from '../../companions/cloud/testAccount';
import { testCompanion } from '../../companions/testCompanion';
import { loadConfig, updateConfig } from '../../config/store';
import { paths } from '../../profile/paths';
import { appearanceForSummon, getOrDeriveAppearance } from './appearance';

/** A summon waits only seconds, which may not be enough on a busy machine. */
const lookOf = (id: string) => appearanceForSummon(id, 60_000);

const account = testAccount();
const TABLE = 'character_game_profiles';
const CHOICE = {
  observed: 'A red coat.',
  gender: 'Male',
  hair: '12',
  hairColor: '#FF0000',
  skin: 3,
  eyeColor: '#000000',
  shirt: 1085,
  pants: 2,
  pantsColor: '#ffffff',
  accessory: 99,
};
const reply = (input: object, options = {}) =>
  account.cloud.reply('', {
    tools: [{ name: 'set_stardew_appearance', input: { ...input } }],
    ...options,
  });
const asked = () => account.cloud.requests.filter(({ path }) => path.endsWith('/messages')).length;
const stored = async (id: string) => (await loadConfig()).stardew_appearance?.[id];
const PORTRAIT = Buffer.concat([Buffer.from('\x89PNG', 'latin1'), Buffer.alloc(50)]);

beforeEach(() =>
  updateConfig((config) => ({ ...config, ai_backend_kind: 'cloud-proxy' as const })),
);

test('a companion’s look is chosen once from her portrait, and shared with other devices', async () => {
  const mira = testCompanion();
  mira.portrait_image = `${mira.id}.png`;
  await saveCharacter(mira);
  await mkdir(dirname(paths.portraitPath(mira.id)), { recursive: true });
  await writeFile(paths.portraitPath(mira.id), PORTRAIT);
  reply(CHOICE);
  const [look, same] = await Promise.all([lookOf(mira.id), lookOf(mira.id)]);
  expect(look).toMatchObject({
    source: 'auto',
    appearance: { gender: 'male', hair: 12, hairColor: '#ff0000', accessory: -1 },
  });
  expect(same).toEqual(look);
  expect(asked()).toBe(1);
  const { body } = account.cloud.requests.find(({ path }) => path.endsWith('/messages')) ?? {};
  expect(JSON.stringify(body)).toContain('image/png');
  expect(account.rows(TABLE)).toMatchObject([
    { character_id: mira.id, source: 'auto', version: 2 },
  ]);

  // The look comes from another device.
  await updateConfig((config) => ({ ...config, stardew_appearance: undefined }));
  expect((await lookOf(mira.id)).appearance).toEqual(look.appearance);
  expect(asked()).toBe(1);
  expect(await stored(mira.id)).toMatchObject({ hair: 12, source: 'auto' });
});

test('a look chosen without a picture is replaced, and the user’s own choice isn’t', async () => {
  const mira = testCompanion();
  await saveCharacter(mira);
  const data = { ...STARDEW_DEFAULT_APPEARANCE, hair: 100 };
  const row = { character_id: mira.id, game: 'stardew', kind: 'appearance', data };
  account.cloud.accounts.state.tables[TABLE] = [{ ...row, source: 'auto', version: 1 }];
  reply(CHOICE);
  // The other device chose its look without a picture, so it doesn't count.
  expect((await lookOf(mira.id)).appearance.hair).toBe(12);

  const own = { ...data, hair: 11, source: 'user' as const };
  await updateConfig((config) => ({ ...config, stardew_appearance: { [mira.id]: own } }));
  account.cloud.accounts.state.tables[TABLE] = [{ ...row, source: 'user', version: 1 }];
  const before = account.cloud.requests.length;
  expect(await lookOf(mira.id)).toMatchObject({
    source: 'user',
    appearance: { hair: 11 },
  });
  expect(account.cloud.requests).toHaveLength(before);
});

test('a slow or invalid answer gives the default look, and the next attempt can replace it', async () => {
  const mira = testCompanion();
  await saveCharacter(mira);
  reply({ gender: 'female', hair: 2, skin: 3, pants: 1, shirt: 'red' });
  expect((await lookOf(mira.id)).source).toBe('default');
  expect(await stored(mira.id)).toBeUndefined();

  reply(CHOICE, { delayMs: 300 });
  expect((await appearanceForSummon(mira.id, 50)).source).toBe('default');
  expect((await getOrDeriveAppearance(mira.id)).source).toBe('auto');
  expect((await lookOf(mira.id)).appearance.hair).toBe(12);
});

test('colours and numbers are accepted in several notations', () => {
  const answer = { skin: '7', gender: ' Male ', hairColor: '#ABCDEF', hair: 2, eyeColor: 123 };
  expect(coerceStardewAppearance(answer)).toEqual({
    salvaged: 3,
    appearance: { ...STARDEW_DEFAULT_APPEARANCE, skin: 7, gender: 'male', hairColor: '#abcdef' },
  });
});
