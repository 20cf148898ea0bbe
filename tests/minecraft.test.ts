import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import { World } from '../dev/minecraft/world';

// Kez finds whatever world is open on the machine, so tests with one stand here, where none runs
// beside another.

/** Starts Kez for Sam, who has the game as it comes. */
const startForSam = () =>
  startKez({
    env: { KEZ_TRY_GAMES: 'minecraft' },
    async prepare(userData) {
      const [profile, game] = [
        join(userData, 'profiles/local'),
        join(userData, '../../.minecraft'),
      ];
      for (const folder of [profile, game]) await mkdir(folder, { recursive: true });
      await writeFile(join(profile, 'config.json'), JSON.stringify({ preferred_name: 'Sam' }));
      await writeFile(join(game, 'launcher_profiles.json'), '{"profiles":{}}');
    },
  });

test('a companion joins the Minecraft world that the player has opened', async () => {
  const { page, cloud } = await startForSam();
  const world = await World.start();
  const sam = await world.join('Sam');
  try {
    await expect
      .poll(() => page.evaluate(() => window.kez.lanCheckNow()))
      .toMatchObject({ kind: 'open', port: world.port, versionName: '1.16.5' });
    await page.getByRole('button', { name: 'Open Juk' }).click();
    cloud.reply('coming!', { tools: [{ name: 'launch', input: { game: 'minecraft' } }] });
    await page.getByRole('textbox', { name: 'Message Juk' }).fill('join me');
    await page.keyboard.press('Enter');
    await expect.poll(() => Object.keys(sam.bot.players), { timeout: 30_000 }).toContain('Juk');
  } finally {
    await world.stop();
  }
});

test('whoever has never opened a world to others is led there, and their companion follows', async () => {
  const { page } = await startForSam();
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  for (const name of ['Open Juk', 'Play together', 'Minecraft']) await press(name);
  for (const name of ['Begin', 'Continue', 'Finish setup', 'Launch']) await press(name);
  const waiting = page.getByRole('dialog', { name: 'Minecraft setup' });
  await waiting.getByText('Searching for an open LAN world…').waitFor();
  const world = await World.start();
  try {
    await page.getByRole('region', { name: 'Minecraft dashboard' }).waitFor();
    expect(await waiting.isVisible()).toBe(false);
  } finally {
    await world.stop();
  }
});
