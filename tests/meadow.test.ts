import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, inject, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import type { CloudRequest } from '../dev/cloud/script';
import { startWithFarm } from './farm';

const { juk } = DEFAULT_CHARACTER_UUIDS;

const inGame = ({ body }: CloudRequest) => JSON.stringify(body).includes('# PLAYING');

test('a companion in a game greets, keeps a promise, remembers events, and leaves with a plan', async () => {
  const bot = join(inject('program'), 'dist/main/meadowBot.js');
  const kez = await startWithFarm({}, undefined, bot);
  const { page, cloud, userData } = kez;
  const reply = (text: string, ...tools: [name: string, input: Record<string, unknown>][]) =>
    cloud.reply(text, {
      when: inGame,
      tools: tools.map(([name, input]) => ({ name, input })),
    });
  const write = async (line: string) => {
    await page.getByRole('textbox', { name: 'Message Juk' }).fill(line);
    await page.keyboard.press('Enter');
  };
  const reads = (line: string) => page.getByText(line, { exact: true }).waitFor();

  reply('there you are');
  await page.getByRole('button', { name: 'Open Juk' }).click();
  await page.evaluate((id) => window.kez.summon(id, 'stardew'), juk);
  await reads('there you are');

  reply('one clover, coming up', ['fetch', { thing: 'clover' }], ['give', { thing: 'clover' }]);
  reply('four leaves, I counted', ['remember', { text: 'Sam has my clover' }]);
  await write('can I have a clover?');
  await reads('four leaves, I counted');

  reply('bye! next time we build the den', ['quit_game', { next_time: 'build the den' }]);
  await write('gotta go');
  await reads('bye! next time we build the den');
  await expect.poll(() => page.evaluate(() => window.kez.getBotStatuses())).toEqual([]);
  const notes = join(userData, 'profiles/local/memory', juk, 'MEMORY.md');
  expect(await readFile(notes, 'utf8')).toMatch(
    /## World 1 — Acorn Farm.*\n.* Sam has my clover\n.* Plan for next time in Stardew Valley: build the den\n$/,
  );
  const upNext = () => page.evaluate((id) => window.kez.homeNextSteps([id]), juk);
  await expect
    .poll(upNext)
    .toMatchObject({ [juk]: { text: 'Build the den', surface: 'game', game: 'stardew' } });
});
