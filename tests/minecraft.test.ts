import { expect, test } from 'vitest';
import type { CloudRequest } from '../dev/cloud/script';
import { findBarriers } from '../dev/driver/barriers';
import { startForSam } from './openWorld';

const inGame = ({ body }: CloudRequest) => JSON.stringify(body).includes('# PLAYING');

test('a companion joins the open world, finds the player, follows them and answers', async () => {
  const { page, cloud, openWorld } = await startForSam();
  const world = await openWorld();
  const sam = await world.join('Sam');
  const chat: string[] = [];
  sam.bot.on('chat', (name, text) => void chat.push(`${name}: ${text}`));
  const waitForChat = (line: string) => expect.poll(() => chat).toContain(line);
  const stepsApart = () => world.player('Juk').position.distanceTo(world.player('Sam').position);
  try {
    await world.move('Sam', 0.5, 65, -18.5);
    await expect
      .poll(() => page.evaluate(() => window.kez.lanCheckNow()))
      .toMatchObject({ kind: 'open', port: world.port, versionName: '1.16.5' });
    await page.getByRole('button', { name: 'Open Juk' }).click();
    cloud.reply('coming!', {
      tools: [{ name: 'launch', input: { game: 'minecraft' } }],
      // Don't answer her hello with this, which may come first.
      when: ({ body }) => JSON.stringify(body).includes('join me'),
    });
    await page.getByRole('textbox', { name: 'Message Juk' }).fill('join me');
    await page.keyboard.press('Enter');
    cloud.reply('there you are', { when: inGame });
    await waitForChat('Juk: there you are');
    // From 14 steps on, she comes nearer.
    await expect.poll(stepsApart).toBeLessThan(15);

    const tools = ['follow', 'look'].map((name) => ({ name, input: {} }));
    cloud.reply('right behind you', { when: inGame, tools });
    sam.say('come with me, and look around');
    await waitForChat('Juk: right behind you');
    const hasPicture = (request: CloudRequest) =>
      inGame(request) && JSON.stringify(request.body).includes('image/jpeg');
    await expect.poll(() => cloud.requests.some(hasPicture)).toBe(true);
    await sam.walkTo(10, 5);
    await expect.poll(stepsApart).toBeLessThan(5);
    expect(await world.damage()).toEqual([]);
  } finally {
    await world.stop();
  }
});

test('a new player is shown how to open a world, and the companion joins it', async () => {
  const { page, openWorld } = await startForSam();
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  for (const name of ['Open Juk', 'Play together', 'Minecraft']) await press(name);
  for (const name of ['Begin', 'Continue', 'Finish setup']) await press(name);
  // The controls appear while the focus is in the pane.
  await page.getByRole('button', { name: 'Launch', exact: true }).focus();
  await page.keyboard.press('Tab');
  expect(await findBarriers(page, 'way into Minecraft')).toEqual([]);
  await press('Launch');
  const waiting = page.getByRole('dialog', { name: 'Minecraft setup' });
  await waiting.getByText('Searching for an open LAN world…').waitFor();
  const world = await openWorld();
  try {
    await page.getByRole('region', { name: 'Minecraft dashboard' }).waitFor();
    await page.getByRole('img', { name: 'Minimap around the companion' }).waitFor();
    expect(await waiting.isVisible()).toBe(false);
  } finally {
    await world.stop();
  }
});
