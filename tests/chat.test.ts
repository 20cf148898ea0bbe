import { expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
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
  const line = kez.page.getByRole('textbox', { name: 'Message Juk' });
  await line.click({ button: 'right' });
  await expect.poll(() => kez.log).toContain('menu ["Cut","Copy","Paste","Select all"]');
  await line.fill('Is a hat a parcel?');
  await kez.page.keyboard.press('Enter');
  const tryAgain = () => kez.page.getByRole('button', { name: 'Try again' });
  await tryAgain().waitFor();
  await kez.page.getByRole('textbox', { name: 'Message Juk' }).fill('And a');
  const question = talk.getByRole('article').nth(1);
  const time = await question.locator('time').last().textContent();

  await kez.restart();
  await kez.page.getByText('Draft: And a').waitFor();
  const talkAgain = await openChat();
  // Type at once: the field may still be loading.
  await kez.page.keyboard.type(' cat?');
  await expect
    .poll(() => kez.page.getByRole('textbox', { name: 'Message Juk' }).inputValue())
    .toBe('And a cat?');
  expect(await talkAgain.getByRole('article').nth(1).textContent()).toContain(time);
  kez.cloud.reply('a hat is a parcel\nfinal answer');
  await tryAgain().click();
  await talkAgain.getByText('final answer').waitFor();

  await kez.restart();
  const lines = (await openChat()).getByRole('article');
  await expect.poll(() => lines.count()).toBe(4);
  expect(await lines.allTextContents()).toEqual(
    ['oh good, a witness', 'Is a hat a parcel?', 'a hat is a parcel', 'final answer'].map((line) =>
      expect.stringContaining(line),
    ),
  );
});

test('an answer continues in the next window', async () => {
  const kez = await startKez({ variant: 'mac' });
  let sendRest = () => {};
  const until = new Promise<void>((resolve) => {
    sendRest = resolve;
  });
  // A line ends with the first word of the next one.
  kez.cloud.reply('well\nit is a long story', { pause: { afterWords: 2, until } });
  const firstLine = await kez.page.evaluate(async (characterId) => {
    const answering = new Promise<string>((resolve) =>
      window.kez.onChatMessage(({ message }) => {
        if (message.role === 'companion') resolve(message.text);
      }),
    );
    window.kez.chatSend({ characterId, id: crypto.randomUUID(), text: 'hi' }).catch(() => {});
    return answering;
  }, DEFAULT_CHARACTER_UUIDS.juk);
  expect(firstLine).toBe('well');
  // The page may close before it can answer.
  kez.page.evaluate(() => void window.kez.windowClose()).catch(() => {});
  await expect.poll(() => kez.page.isClosed()).toBe(true);

  await kez.startAgain();
  const next = await kez.window();
  // In an object, `evaluateHandle` doesn't wait for the promise.
  const pushed = await next.evaluateHandle(() => ({
    first: new Promise(window.kez.onChatMessage),
  }));
  sendRest();
  expect(await pushed.evaluate(({ first }) => first)).toMatchObject({
    message: { text: 'it is a long story' },
  });
});
