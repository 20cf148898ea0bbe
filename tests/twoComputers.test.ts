import { mkdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import sharp from 'sharp';
import { expect, test } from 'vitest';
import type { Character } from '#shared/character';
import { startKez } from '../dev/driver/kez';
import type { Program } from '../dev/driver/program';
import { testCompanion } from '../src/main/companions/testCompanion';
import { sam } from './people';

async function signIn(kez: Program): Promise<string> {
  await kez.page.evaluate((who) => window.kez.signInPassword(who), sam);
  const snapshot = () => kez.page.evaluate(() => window.kez.authSnapshot());
  await expect.poll(snapshot).toMatchObject({ state: { kind: 'signed_in' }, scopeReady: true });
  await kez.page.evaluate(() => window.kez.tosAccept());
  return (await snapshot()).scope;
}

const read = (kez: Program, id: string) =>
  kez.page.evaluate((id) => window.kez.getCharacter(id), id);
const save = (kez: Program, character: Character) =>
  kez.page.evaluate(
    (character) => window.kez.saveCharacter(character, { skipExpansion: true }),
    character,
  );
const nameUser = (kez: Program, preferred_name: string) =>
  kez.page.evaluate(async (preferred_name) => {
    await window.kez.saveConfig({ ...(await window.kez.getConfig()), preferred_name });
  }, preferred_name);
const status = (kez: Program) => kez.page.evaluate(() => window.kez.syncStatus());

/** Uploads waiting changes now, instead of after the usual delay. */
async function upload(kez: Program, id: string): Promise<void> {
  await kez.page.evaluate((id) => window.kez.syncRetry(id), id);
  await expect.poll(() => status(kez)).toMatchObject({ pending: 0, failed: [] });
}

test('a companion is synced to another computer, with the changes of both', async () => {
  const laptop = await startKez({
    prepare: (_userData, { accounts }) => void accounts.add(sam.email, sam.password),
  });
  const { cloud } = laptop;
  const desktop = await startKez({ cloud });
  const profile = join('profiles', await signIn(laptop));
  const portraitPath = (kez: Program) => join(kez.userData, profile, 'portraits', `${id}.png`);
  const paint = async (kez: Program, background: string) => {
    await mkdir(join(portraitPath(kez), '..'), { recursive: true });
    const canvas = { width: 8, height: 8, channels: 3, background } as const;
    await sharp({ create: canvas }).png().toFile(portraitPath(kez));
  };
  const colour = async (kez: Program) => {
    const { dominant } = await sharp(await readFile(portraitPath(kez))).stats();
    return dominant.r > dominant.b ? 'red' : 'blue';
  };

  const id = crypto.randomUUID();
  await paint(laptop, 'red');
  const nova = await save(
    laptop,
    testCompanion({ id, name: 'Nova', portrait_image: `${id}.png`, shared: false }),
  );
  await nameUser(laptop, 'Sam');
  await expect.poll(() => status(laptop)).toMatchObject({ pending: 0 });
  await expect.poll(() => cloud.accounts.state.tables.profiles).toHaveLength(1);

  await signIn(desktop);
  const { preferred_name } = await desktop.page.evaluate(() => window.kez.getConfig());
  expect(preferred_name).toBe('Sam');
  const known = await read(desktop, id);
  expect(known).toMatchObject({ name: 'Nova', owner: nova.owner });
  expect(await colour(desktop)).toBe('red');
  const atHome = await desktop.page.evaluate(() => window.kez.listCharacters());
  expect(atHome.map(({ name }) => name)).toEqual(['Nova']);

  cloud.refuse({ when: () => true, always: true });
  await save(laptop, { ...nova, name: 'Nova of the laptop' });
  await paint(desktop, 'blue');
  await save(desktop, {
    ...(known ?? nova),
    persona: { source: 'Likes snow.', expanded: '' },
    description: 'Changed at the desk.',
  });
  await expect.poll(() => status(laptop)).toMatchObject({ pending: 1 });
  cloud.reset();
  await upload(laptop, id);
  await upload(desktop, id);

  for (const kez of [laptop, desktop]) {
    await kez.page.evaluate((id) => window.kez.charsOpenPrepare(id), id);
    expect(await read(kez, id)).toMatchObject({
      name: 'Nova of the laptop',
      persona: { source: 'Likes snow.' },
      description: 'Changed at the desk.',
    });
    expect(await colour(kez)).toBe('blue');
  }
  const { created } = nova;
  const { metadata, ...onLaptop } = (await read(laptop, id)) ?? nova;
  expect({ ...onLaptop, metadata: {} }).toEqual({ ...(await read(desktop, id)), created });
  const kept = await laptop.page.evaluate((id) => window.kez.charsPortraitVersions(id), id);
  expect(kept.versions.map(({ source }) => source)).toEqual(['original', 'upload']);

  await desktop.quit();
  await save(laptop, { ...nova, id: crypto.randomUUID(), name: 'Vega' });
  await expect.poll(() => status(laptop)).toMatchObject({ pending: 0 });
  await nameUser(laptop, 'Robin');
  await expect
    .poll(() => cloud.accounts.state.tables.profiles)
    .toMatchObject([{ preferred_name: 'Robin' }]);
  await desktop.start();
  await desktop.page.getByText('Vega').first().waitFor();
  await desktop.page.getByText('Robin').first().waitFor();
});
