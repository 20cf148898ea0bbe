import { expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { startKez } from '../dev/driver/kez';
import { openRoomEditor } from '../dev/driver/roomEditor';

const { juk } = DEFAULT_CHARACTER_UUIDS;

test('a companion sees and changes her room, and one undo reverts that', async () => {
  const kez = await startKez({
    variant: 'brush',
    env: { KEZ_KEZLINK_FAKE_DESKTOP: '1' },
    prepare: (_userData, cloud) => cloud.reply('oh good, furniture'),
  });
  const { page, cloud } = kez;
  const items = [
    { id: 'cat_bed', x: 1500, y: 1300 },
    { id: 'mug', x: 1724, y: 562 },
  ];
  await openRoomEditor(kez, { items });
  // She can move in while the user furnishes her room.
  await page.evaluate((id) => window.kez.kezlinkHostStart(id), juk);
  await page.getByText('oh good, furniture', { exact: true }).waitFor();

  const lastRequest = () =>
    JSON.stringify(cloud.requests.findLast(({ path }) => path === '/v1/messages')?.body);
  const talk = async (text: string) => {
    await page.getByRole('textbox', { name: 'Say something to Juk…' }).fill(text);
    await page.keyboard.press('Enter');
  };
  cloud.reply('', { tools: [{ name: 'look', input: {} }] });
  cloud.reply('cosy enough');
  await talk('how do you like it?');
  await page.getByText('cosy enough', { exact: true }).waitFor();
  expect(lastRequest()).toMatch(
    /In it: [^"]*mauve Cat bed, terracotta Mug\..*"media_type":"image\/jpeg"/,
  );

  const changes = [
    { do: 'color', target: 'cat bed', value: 'teal' },
    { do: 'swap', target: 'shelves', value: 'none' },
  ];
  cloud.reply('', { tools: [{ name: 'decorate', input: { changes } }] });
  cloud.reply('much better');
  await talk('your turn');
  await page.getByText('much better', { exact: true }).waitFor();
  expect(lastRequest()).toContain('Done, the room changed: took away the Plank shelf; ');
  await page.getByRole('button', { name: "Undo Juk's changes" }).click();
  // If nothing is left to save, the room is as it was.
  await page.getByRole('button', { name: 'Saved' }).waitFor();

  cloud.reply('fine. be like that');
  await talk('no, I liked it before');
  await page.getByText('fine. be like that', { exact: true }).waitFor();
  expect(lastRequest()).toContain('They undid your last changes');
});
