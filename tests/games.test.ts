import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { remainingOn } from '../dev/driver/processes';
import type { Program } from '../dev/driver/program';
import { closeFarm, openFarm, startWithFarm } from './farm';
import { arrival, sam, signIn, withAccounts } from './people';

const { juk } = DEFAULT_CHARACTER_UUIDS;

const summon = ({ page }: Program) => page.evaluate((id) => window.kez.summon(id, 'stardew'), juk);
const status = ({ page }: Program) => page.evaluate(() => window.kez.getBotStatuses());
/** Returns the bots of this program that are still running after some time. */
const botsLeft = ({ userData }: Program) => remainingOn(`KEZ_USER_DATA=${userData}`, 15_000);

test('a companion plays, answers from the game, and comes back even if her bot fails', async () => {
  const kez = await startWithFarm();
  const { page } = kez;
  await closeFarm(kez.userData);
  await page.getByRole('button', { name: 'Open Juk' }).click();
  await page.getByRole('button', { name: 'Play together' }).click();
  await page.getByRole('button', { name: 'Stardew Valley', exact: true }).click();
  await page.getByRole('button', { name: 'Launch', exact: true }).click();
  await page.getByRole('dialog', { name: 'Open your Stardew Valley world' }).waitFor();
  await openFarm(kez.userData, {
    'dashboard-watch': [{ type: 'dashboard', snapshot: { ts: 1, activity: 'idle' } }],
  });
  await page.getByRole('region', { name: 'Stardew Valley dashboard' }).waitFor();
  await page.getByRole('textbox', { name: 'Message Juk' }).fill('nice farm');
  await page.keyboard.press('Enter');
  await page.getByText('you said: nice farm', { exact: true }).waitFor();
  await page.getByRole('button', { name: 'Pause' }).click();
  await page.getByRole('region', { name: 'Status' }).getByText('Paused').waitFor();
  expect(await status(kez)).toMatchObject([{ kind: 'online', game: 'stardew', paused: true }]);
  await page.getByRole('button', { name: 'End game' }).press('Enter');
  await page.getByRole('dialog').getByRole('button', { name: 'End game' }).click();
  await page.getByRole('region', { name: 'Stardew Valley' }).waitFor({ state: 'detached' });
  await expect.poll(() => status(kez)).toEqual([]);

  // The dialogs also open in a window that was never idle.
  await page.addInitScript(() => {
    window.requestIdleCallback = () => 0;
  });
  await page.reload();
  for (const end of ['crash', 'hang'] as const) {
    await openFarm(kez.userData, { init: [{ type: 'init-ack' }, { type: 'summon-ready' }, end] });
    await summon(kez);
    await expect.poll(() => status(kez)).toMatchObject([{ error: 'BOT_CRASH', midSession: true }]);
    expect(await botsLeft(kez)).toEqual([]);
    const news = page.getByRole('dialog', { name: 'Connection lost' });
    await news.getByRole('button', { name: 'Close' }).click();
  }
});

test('a companion remembers in the chat what was said in a game, also after a crash', async () => {
  const lines = [
    { who: 'player', text: 'build me a barn?' },
    { who: 'you', text: 'first thing tomorrow, promised' },
  ] as const;
  const digest = { lines: [...lines], playerLines: 1, selfLines: 1 };
  const kez = await startWithFarm({ now: [{ type: 'session-digest', digest }] });
  await summon(kez);
  const write = (text: string) =>
    kez.page.evaluate(
      ([characterId, text]) =>
        window.kez.chatSend({ characterId, id: crypto.randomUUID(), text }).then(() => {}),
      [juk, text] as const,
    );
  await write('now');
  const open = join(kez.userData, 'profiles/local/open-plays.json');
  await expect.poll(() => readFile(open, 'utf8')).toContain('promised');
  await kez.kill();
  await kez.start();

  await kez.page.getByRole('button', { name: 'Open Juk' }).click();
  await kez.page.getByText('You and Juk played Stardew Valley for a few seconds.').waitFor();
  kez.cloud.reply('I know');
  await write('you promised me something');
  const requests = kez.cloud.requests.map(({ body }) => JSON.stringify(body));
  const line = requests.findLast((body) => body?.includes('you promised me something'));
  expect(line).toContain('tomorrow, promised');
});

test('no bot outlives its account', async () => {
  const kez = await startWithFarm({}, withAccounts);
  await summon(kez);
  await signIn(kez, sam);
  await arrival(kez, sam.email);
  expect(await status(kez)).toEqual([]);
  expect(await botsLeft(kez)).toEqual([]);
});

test.each([
  ['killed', 'kill'],
  ['quit', 'quit'],
] as const)('no bot outlives a program that is %s', async (_how, end) => {
  // The bot ignores the request to stop, so the program has to kill it.
  const kez = await startWithFarm({ stop: [] });
  summon(kez).catch(() => {});
  await expect.poll(() => kez.log).toContain('[heard]');
  // These fail if a process is left.
  await kez[end]();
  await kez.start();
  summon(kez).catch(() => {});
  await sleep(100);
  await kez[end]();
});
