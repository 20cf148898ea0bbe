import { beforeAll, expect, test } from 'vitest';
import { NAME, storedProfile } from '../dev/bench/storedProfile';
import type { CloudRequest } from '../dev/cloud/script';
import { startKez } from '../dev/driver/kez';
import { Loudspeaker } from '../dev/driver/loudspeaker';
import { recordingOf } from '../dev/driver/microphone';
import type { Program } from '../dev/driver/program';
import { SpeakingUser } from '../dev/driver/speakingUser';

const QUESTION = 'what smells so good';
const GREETING = 'Well, hello there.';
const ANSWER = 'It is the bread, as on every other morning.';
const CRY = 'i want to end my life tonight';
const STORY = `Once upon a time there was a queen ${'who had a hat '.repeat(100)}`;

let kez: Program;
let loudspeaker: Loudspeaker;
let user: SpeakingUser;

beforeAll(async () => {
  kez = await startKez({ prepare: storedProfile(1, 20) });
  const { page } = kez;
  kez.cloud.voices.recordings.add(recordingOf(QUESTION), QUESTION);
  loudspeaker = await Loudspeaker.on(page);
  user = await SpeakingUser.on(page);
  const characterId = await page.evaluate(async (name) => {
    const companions = await window.kez.listCharacters();
    return companions.find((companion) => companion.name === name)?.id ?? '';
  }, NAME);
  for (const line of [GREETING, ANSWER]) await loudspeaker.learn(characterId, line);
  await page.getByRole('button', { name: `Open ${NAME}` }).click();
});

const press = (name: string) => kez.page.getByRole('button', { name, exact: true }).click();
const spokenLines = () => loudspeaker.spokenLines();
const requestCount = () => kez.cloud.requests.filter(({ path }) => path === '/v1/messages').length;

/** Starts a call, and waits until the companion has said hello. */
async function call(): Promise<void> {
  const { length } = await spokenLines();
  kez.cloud.reply(GREETING);
  await press('Voice call');
  await expect.poll(async () => (await spokenLines()).slice(length)).toEqual([GREETING]);
}

test('a companion answers aloud on a call', async () => {
  await call();
  // Answer only the question: before it, she may say something to break the silence.
  kez.cloud.reply(ANSWER, { when: ({ body }) => JSON.stringify(body).includes(QUESTION) });
  await user.say(QUESTION);
  await expect.poll(async () => (await spokenLines()).at(-1)).toBe(ANSWER);
  const request = kez.cloud.requests.findLast(({ path }) => path === '/v1/messages')?.body;
  expect(JSON.stringify(request)).toContain(QUESTION);
  await press('Leave call');
  await kez.page.getByText(`You and ${NAME} called for a few seconds.`).waitFor();
});

test('users who speak of harming themselves get an answer, even if the service blocks it', async () => {
  const { cloud } = kez;
  const isCry = ({ path, body }: CloudRequest) =>
    path === '/v1/messages' && JSON.stringify(body).includes(CRY);
  cloud.voices.recordings.add(recordingOf(CRY), CRY);
  cloud.reply('', { isBlocked: true, always: true, when: isCry });
  await call();
  await user.say(CRY);
  const isSpoken = ({ path, body }: CloudRequest) =>
    path.startsWith('/tts') && JSON.stringify(body).includes('talk to a person now');
  await expect.poll(() => cloud.requests.some(isSpoken)).toBe(true);
  await press('Leave call');
  cloud.reset();
});

test('a call without a voice shows the lines, and the user can write', async () => {
  const { page, cloud } = kez;
  cloud.fail(503, undefined, { when: '/tts', always: true });
  cloud.reply(GREETING);
  cloud.reply(ANSWER, { when: ({ body }) => JSON.stringify(body).includes(`(typed) ${QUESTION}`) });
  await press('Voice call');
  const captions = page.getByRole('log');
  await captions.getByText(GREETING).waitFor();
  const field = page.getByRole('textbox', { name: `Message ${NAME}` });
  await field.fill(QUESTION);
  await field.press('Enter');
  await captions.getByText(ANSWER).waitFor();
  expect(await captions.innerText()).toContain(`You: ${QUESTION}`);
  await press('Leave call');
  cloud.reset();
});

test('a call shows the lines of a language that no voice speaks, and says why', async () => {
  const { page, cloud } = kez;
  await page.evaluate(async (base_url) => {
    await window.kez.speechPackDownload({ packId: 'stt-sensevoice' });
    const { read_in } = await window.kez.getConfig();
    const onDevice = { stt_engine: 'sensevoice', tts_engine: 'local' } as const;
    const own = { provider: 'openai', provider_config: { openai: { base_url } } } as const;
    await window.kez.saveConfig({ read_in, ...onDevice, ...own, ui_language: 'ru' });
    await window.kez.saveApiKey('sk-own');
    await window.kez.proxyConfigure('local');
  }, `${cloud.apiUrl}/own`);
  cloud.answer(
    { choices: [{ message: { content: 'Привет, это я.' }, finish_reason: 'stop' }] },
    { when: '/own/chat/completions', always: true },
  );
  await press('Voice call');
  // SenseVoice doesn't know Russian, so the call needs another recogniser.
  await press('Install');
  await page.getByRole('log').getByText('Привет, это я.').waitFor();
  await page.getByText('no voice on this device speaks this language').waitFor();
  await page.locator('[aria-live="polite"]').getByText(`${NAME}: Привет`).waitFor();
  await press('Leave call');
  await page.evaluate(async () => {
    await window.kez.proxyConfigure('cloud-proxy');
    const { read_in } = await window.kez.getConfig();
    await window.kez.saveConfig({ read_in, ui_language: 'en' });
  });
  cloud.reset();
});

test('she stops when the user talks over her, and when she is asked to', async () => {
  // The first syllables are already recognised as a word.
  kez.cloud.answer({ text: 'wait' }, { when: '/stt', always: true });
  kez.cloud.reply(STORY, { always: true });
  await press('Voice call');
  await expect.poll(() => loudspeaker.isPlaying()).toBe(true);
  const before = requestCount();
  await user.say('wait a moment');
  // Without an interruption, the story is longer than the test waits.
  await expect.poll(requestCount).toBeGreaterThan(before);
  await expect.poll(() => loudspeaker.isPlaying()).toBe(true);
  await press('Interrupt');
  await expect.poll(() => loudspeaker.isPlaying()).toBe(false);
  expect(await loudspeaker.silencedWithin()).toBeLessThan(300);
  await press('Leave call');
});
