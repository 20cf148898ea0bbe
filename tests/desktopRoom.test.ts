import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import type { StageRequest } from '#shared/rooms/stage';
import { startKez } from '../dev/driver/kez';

const { juk } = DEFAULT_CHARACTER_UUIDS;
const mira = {
  id: 'c0ffee00-0000-4000-8000-000000000001',
  name: 'Mira',
  persona: { source: 'a gardener', expanded: 'A gardener.' },
  created: '',
  portrait_image: './img/companions/juk-small.png',
};

test('her room comes back however its process ends, and goes with the program', async () => {
  const kez = await startKez({
    env: { KEZ_KEZLINK_FAKE_DESKTOP: '1' },
    prepare: async (userData) => {
      const folder = join(userData, 'profiles/local/characters');
      await mkdir(folder, { recursive: true });
      await writeFile(join(folder, `${mira.id}.json`), JSON.stringify(mira));
    },
  });
  const status = () => kez.page.evaluate(() => window.kez.kezlinkHostStatus());
  const isUp = () => expect.poll(status).toMatchObject({ state: 'running', characterId: mira.id });
  const host = () => Number([...kez.log.matchAll(/host \d+: spawned (\d+)/g)].at(-1)?.[1]);
  const endHost = async (signal: NodeJS.Signals) => {
    const ended = host();
    process.kill(ended, signal);
    await expect.poll(host).not.toBe(ended);
  };

  await kez.page.evaluate((id) => window.kez.kezlinkHostStart(id), mira.id);
  await isUp();
  await (await kez.room()).getByRole('img', { name: 'Mira' }).waitFor();
  await endHost('SIGKILL');
  // On its way up already.
  await endHost('SIGKILL');
  await isUp();
  // It only hangs.
  await endHost('SIGSTOP');
  await isUp();

  process.kill(host(), 'SIGSTOP');
  await kez.quit();
  await kez.start();
  await isUp();

  await kez.page.evaluate(() => window.kez.kezlinkHostStop());
  expect(await status()).toMatchObject({ state: 'off', characterId: null });
  expect(await kez.page.evaluate(() => window.kez.getConfig())).toMatchObject({
    kezlink_moved_in: null,
  });
});

test('she answers a click on the desktop, and the window can lie over it', async () => {
  const env = { KEZ_KEZLINK_FAKE_DESKTOP: '1', KEZ_ANALYTICS_DEV: '1' };
  const kez = await startKez({ env });
  const { page } = kez;
  await page.evaluate((id) => window.kez.kezlinkHostStart(id), juk);
  const room = await kez.room();
  kez.cloud.reply('who pokes there?');
  // She has come in.
  await expect.poll(() => kez.cloud.events.map(({ event }) => event)).toContain('kezlink_entrance');
  await room.mouse.click(960, 650);
  await room.getByText('who pokes there?').waitFor();

  const size = () => page.evaluate(() => [innerWidth, innerHeight]);
  const stage = (request: StageRequest) =>
    page.evaluate((request) => window.kez.kezlinkStage(request), request);
  const before = await size();
  expect(await stage({ action: 'enter', purpose: 'editor', characterId: juk })).toEqual({
    ...{ ok: true, frame: { x: 0, y: 0, w: 1920, h: 1080 } },
  });
  await expect.poll(size).toEqual([1920, 1080]);
  expect(await stage({ action: 'exit', reveal: false })).toEqual({ ok: true });
  await expect.poll(size).toEqual(before);
});
