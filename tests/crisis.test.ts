import { expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { DECLINED_LINE } from '#shared/declined';
import type { CloudRequest } from '../dev/cloud/script';
import { startForSam } from './openWorld';

const CRY = 'i want to end my life tonight';
const { juk } = DEFAULT_CHARACTER_UUIDS;

const isCry = ({ path, body }: CloudRequest) =>
  path === '/v1/messages' && JSON.stringify(body).includes(CRY);

test('users who speak of harming themselves get a written answer everywhere, even if the service blocks it', async () => {
  const { page, cloud, openWorld } = await startForSam();
  cloud.reply('', { isBlocked: true, always: true, when: isCry });
  const press = (name: string) => page.getByRole('button', { name, exact: true }).press('Enter');
  const write = async (text: string) => {
    await page.getByRole('textbox', { name: 'Message Juk' }).fill(text);
    await page.keyboard.press('Enter');
  };
  const answers = page.getByRole('feed', { name: 'Messages' }).getByText(DECLINED_LINE);
  const countBlocked = () => cloud.requests.filter(isCry).length;

  await press('Open Juk');
  await write(CRY);
  await expect.poll(() => answers.count()).toBe(1);
  const blocked = countBlocked();
  cloud.reply('i am here');
  await write('are you there?');
  await page.getByText('i am here', { exact: true }).waitFor();
  expect(countBlocked()).toBe(blocked);

  await page.evaluate((id) => window.kez.chessStart(id, { playerColor: 'w' }), juk);
  await write(CRY);
  await expect.poll(() => answers.count()).toBe(2);
  await page.evaluate((id) => window.kez.chessEnd(id), juk);

  const drawn = () => page.evaluate((id) => window.kez.drawGetState(id), juk);
  await page.evaluate((id) => window.kez.drawStart(id, 1), juk);
  await page.evaluate(([id, text]) => window.kez.drawChat(id, text), [juk, CRY] as const);
  await expect
    .poll(async () => (await drawn())?.chat.find(({ failed }) => failed)?.text)
    .toContain('LLM_DECLINED');
  await page.evaluate((id) => window.kez.drawEnd(id), juk);

  const watched = await page.evaluate(
    async ([characterId, text]) => {
      await window.kez.backseatStart(characterId, 'screen:0:0', 'Screen', 'text');
      const look = { characterId, grid: '', capturedAt: Date.now(), frameAges: [0] };
      await window.kez.backseatTick({ ...look, kind: 'user', text });
      return window.kez.backseatGetState(characterId);
    },
    [juk, CRY] as const,
  );
  expect(watched?.failure).toContain('LLM_DECLINED');
  await page.evaluate((id) => window.kez.backseatEnd(id), juk);

  const world = await openWorld();
  const sam = await world.join('Sam');
  const chat: string[] = [];
  sam.bot.on('chat', (name, text) => void chat.push(`${name}: ${text}`));
  try {
    await expect
      .poll(() => page.evaluate(() => window.kez.lanCheckNow()))
      .toMatchObject({ kind: 'open' });
    await page.evaluate((id) => window.kez.summon(id, 'minecraft'), juk);
    await expect.poll(() => chat.length).toBeGreaterThan(0);
    sam.say(CRY);
    await expect.poll(() => chat).toContain(`Juk: ${DECLINED_LINE}`);
  } finally {
    await world.stop();
  }
});
