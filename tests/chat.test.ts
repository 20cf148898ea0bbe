import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';

test('a companion greets, answers, and remembers after a restart', async () => {
  const kez = await startKez({
    prepare: (_userData, cloud) => cloud.reply('oh good, a witness'),
  });
  const openChat = async () => {
    await kez.page.getByRole('button', { name: 'Open Juk' }).click();
    return kez.page.getByRole('feed', { name: 'Messages' });
  };

  const talk = await openChat();
  await talk.getByText('oh good, a witness').waitFor();
  kez.cloud.fail(400);
  await kez.page.getByRole('textbox', { name: 'Message Juk' }).fill('Is a hat a parcel?');
  await kez.page.keyboard.press('Enter');
  const tryAgain = kez.page.getByRole('button', { name: 'Try again' });
  await tryAgain.waitFor();
  kez.cloud.reply('a hat is a parcel\nfinal answer');
  await tryAgain.click();
  await talk.getByText('final answer').waitFor();

  await kez.restart();
  const lines = (await openChat()).getByRole('article');
  await expect.poll(() => lines.count()).toBe(4);
  expect(await lines.allTextContents()).toEqual(
    ['oh good, a witness', 'Is a hat a parcel?', 'a hat is a parcel', 'final answer'].map((line) =>
      expect.stringContaining(line),
    ),
  );
});
