import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import type { CloudRequest } from '../dev/cloud/script';
import { startKez } from '../dev/driver/kez';
import { freePort } from '../dev/freePort';
import { buildGame, Game } from '../dev/stardew/game';
import { missingMono } from '../dev/stardew/mono';

const { juk } = DEFAULT_CHARACTER_UUIDS;
const missing = missingMono();
const SPEED = 5;

const inGame = ({ body }: CloudRequest) => JSON.stringify(body).includes('# PLAYING');

test('a companion joins the farm, waters it, and is still there the next morning', async ({
  skip,
}) => {
  skip(missing !== undefined, missing);
  const folder = await mkdtemp(join(tmpdir(), 'stardew-'));
  const mod = await buildGame(folder);
  const config = { Port: await freePort(), Token: '0123456789abcdef' };
  await writeFile(join(mod, 'config.json'), JSON.stringify(config));
  const game = new Game(folder, mod, SPEED);
  try {
    const kez = await startKez({
      async prepare(userData) {
        const profile = join(userData, 'profiles/local');
        await mkdir(profile, { recursive: true });
        const write = (path: string, record: object) => writeFile(path, JSON.stringify(record));
        await write(join(profile, 'config.json'), { preferred_name: 'Ann' });
        await write(join(userData, 'stardew-game-path.json'), { gamePath: folder });
      },
    });
    const { page, cloud } = kez;
    const world = () => page.evaluate(() => window.kez.worldCheckNow('stardew'));
    await expect.poll(world).toMatchObject({ kind: 'game_running_no_save' });
    game.send('load');
    await expect.poll(world).toMatchObject({ label: 'Clover Farm, spring 1' });

    cloud.reply('what a lovely farm', { when: inGame });
    await page.evaluate((id) => window.kez.summon(id, 'stardew'), juk);
    await expect.poll(() => game.texts('bubble')).toContain('what a lovely farm');
    cloud.reply('on it', { when: inGame, tools: [{ name: 'water', input: {} }] });
    game.send('chat could you water the crops?');
    const soil = async () => {
      game.send('soil 6 6');
      return game.texts('soil').at(-1);
    };
    await expect.poll(soil).toBe('wet growing');

    game.send('sleep');
    await expect.poll(() => game.texts('saved')).toEqual(['nobody']);
    await expect.poll(world).toMatchObject({ day: 2 });
    cloud.reply('good morning', { when: inGame });
    game.send('chat good morning, Juk');
    await expect.poll(() => game.texts('bubble')).toContain('good morning');
  } finally {
    await game.stop();
    await rm(folder, { recursive: true });
  }
});
