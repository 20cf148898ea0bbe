import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import { World } from '../dev/minecraft/world';

// Kez finds whatever world is open on the machine, so tests with one stand here, where none runs
// beside another.

test('a companion joins the Minecraft world that the player has opened', async () => {
  const { page, cloud } = await startKez({
    env: { KEZ_TRY_GAMES: 'minecraft' },
    async prepare(userData) {
      const profile = join(userData, 'profiles/local');
      await mkdir(profile, { recursive: true });
      await writeFile(join(profile, 'config.json'), JSON.stringify({ preferred_name: 'Sam' }));
    },
  });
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
