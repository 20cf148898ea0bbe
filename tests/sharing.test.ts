import { afterAll, beforeAll, expect, test } from 'vitest';
import { NAME, storedProfile } from '../dev/bench/storedProfile';
import { Display, INPUT_HELPER, missingDisplay, type ShownWindow } from '../dev/driver/display';
import { startKez } from '../dev/driver/kez';
import { Microphone } from '../dev/driver/microphone';
import type { Program } from '../dev/driver/program';

const missing = missingDisplay();
const GREETING = 'Well, hello there.';
const ANSWER = 'Yours, and it always was.';
const REMARK = 'That tent has seen better days.';

let display: Display;
let notes: ShownWindow;
let microphone: Microphone;
let kez: Program;

beforeAll(async () => {
  if (missing) return;
  display = await Display.open();
  notes = await display.show(
    'Trip notes',
    `<body style="font: 40px sans-serif"><h1>A tent that leaks</h1>
    <button style="position: fixed; inset: 50% 0 0 0; width: 100%; font: inherit"
      onclick="this.textContent = 'Packed'">Pack it</button>`,
  );
  microphone = await Microphone.prepare();
  await microphone.setInput(120);
  kez = await startKez({
    env: {
      ...microphone.env,
      ...display.env,
      KEZ_INPUT_HELPER: INPUT_HELPER,
      // The helper starts slowly on a busy machine.
      KEZ_DEV_PATIENCE: '10',
    },
    prepare: storedProfile(1, 20),
  });
});
afterAll(async () => {
  await microphone?.end();
  await display?.end();
});

const press = (name: string) => kez.page.getByRole('button', { name, exact: true }).click();

test.skipIf(missing)('a companion sees a window on a call, and talks about it', async () => {
  const { page, cloud } = kez;
  await press('Settings');
  await page.getByRole('switch', { name: 'Call captions' }).click();
  await press('Home');
  cloud.reply(GREETING);
  cloud.reply(REMARK, { when: ({ body }) => JSON.stringify(body).includes('image/jpeg') });
  await press(`Open ${NAME}`);
  await press('Backseat');
  await press('Trip notes');
  await press('Share');
  // Sharing starts a call first.
  const picture = page.getByLabel('Sharing Trip notes');
  await picture.waitFor();
  await expect
    .poll(() => picture.evaluate((video: HTMLVideoElement) => video.videoWidth))
    .toBeGreaterThan(0);
  await page.getByText(REMARK).waitFor();
  // Written messages are answered with the picture too.
  cloud.reply(ANSWER, {
    when: ({ body }) => /image\/jpeg.*as they wrote this/.test(JSON.stringify(body)),
  });
  const field = page.getByRole('textbox', { name: `Message ${NAME}` });
  await field.fill('Is it mine?');
  await field.press('Enter');
  await page.getByText(ANSWER).waitFor();

  // She also uses the mouse if the user asks for it.
  await notes.page.bringToFront();
  const does = (name: string, input: Record<string, unknown>, asked: string) =>
    cloud.reply('', {
      tools: [{ name, input }],
      when: ({ body }) => JSON.stringify(body).includes(asked),
    });
  const goal = 'press the button';
  does('control', { goal, request: goal }, `${goal} for me`);
  cloud.reply('yes', { when: ({ body }) => JSON.stringify(body).includes('Answer yes or no') });
  does('click', { x: 300, y: 450 }, 'Numbered options');
  does('done', { summary: 'packed it' }, 'Numbered options');
  does('verdict', { achieved: true, why: 'it says so' }, 'Is this task achieved');
  await field.fill(`${goal} for me`);
  await field.press('Enter');
  await notes.page.getByText('Packed').waitFor();
  await press('Stop sharing');
  await picture.waitFor({ state: 'detached' });
});

test.skipIf(missing)(
  'the window of a game is shared on the same call as soon as it opens',
  async () => {
    const { page, cloud } = kez;
    cloud.reply(GREETING, { always: true });
    await press('Play together');
    await press('Roblox (Backseat)');
    await press('Continue');
    await page.getByRole('button', { name: 'Ember Island 48K playing' }).click();
    await page.getByText("Hop in, I'll be watching!").first().waitFor();
    const game = await display.show('Roblox', '<body style="background: #48a">');
    await page.getByLabel('Sharing Roblox').waitFor();
    await game.close();
    await page.getByText("Hop back in, I'm still here.").first().waitFor();
    await press('Leave call');
  },
);

test.skipIf(missing)('after a share, the next call hears the user again', async () => {
  await press('Voice call');
  await kez.page.getByText('Calling…').waitFor();
  await kez.page.getByText('Calling…').waitFor({ state: 'detached' });
  await press('Leave call');
});
