import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { NAME, storedProfile } from '../dev/bench/storedProfile';
import { hearCompletely } from '../dev/driver/completeMicrophone';
import { Display, missingDisplay } from '../dev/driver/display';
import { startKez } from '../dev/driver/kez';
import { recordingOf } from '../dev/driver/microphone';
import { REACH_THIS_COMPUTER } from '../dev/electron';
import { filmSounds } from '../dev/film/film';

const QUESTION = 'Would you have sold the boat';
const PAUSE_S = 2;
/** On a busy machine, the recogniser may load only after the first showings. */
const MAX_SHOWINGS = 5;

/** Plays sounds one after another, and resolves after a pause. */
const play = (page: Page, sounds: readonly Uint8Array[]) =>
  page.evaluate(
    async ({ sounds, pause }) => {
      const context = new AudioContext();
      let at = context.currentTime + pause;
      let hasEnded: Promise<unknown> | undefined;
      for (const data of sounds) {
        const bytes = Uint8Array.from(atob(data), (letter) => letter.charCodeAt(0));
        const buffer = await context.decodeAudioData(bytes.buffer);
        const source = new AudioBufferSourceNode(context, { buffer });
        source.connect(context.destination);
        source.start(at);
        at += buffer.duration + pause;
        hasEnded = new Promise((resolve) => {
          source.onended = resolve;
        });
      }
      await hasEnded;
      await new Promise((resolve) => setTimeout(resolve, pause * 1000));
    },
    { sounds: sounds.map((wav) => Buffer.from(wav).toString('base64')), pause: PAUSE_S },
  );

test.skipIf(missingDisplay())(
  'a companion hears a film, and doesn’t take it for the user',
  { timeout: 200_000 },
  async () => {
    const display = await Display.open();
    await display.sound.hearSpeakers(0.4);
    const film = await display.show('The Island', '<h1>film</h1>');
    const kez = await startKez({
      env: display.env,
      args: [REACH_THIS_COMPUTER],
      prepare: storedProfile(1, 20),
    });
    // The recogniser on this device understands something else, as it does with other languages.
    const lines = filmSounds()
      .filter(({ name }) => name.includes(' '))
      .slice(0, 4);
    for (const { name, wav } of lines) kez.cloud.voices.recordings.add(wav, name);
    kez.cloud.voices.recordings.add(recordingOf(QUESTION), QUESTION);
    kez.cloud.reply('Hm.', { always: true });
    await hearCompletely(kez.page);
    for (const name of [`Open ${NAME}`, 'Backseat', 'The Island', 'Share'])
      await kez.page.getByRole('button', { name, exact: true }).click();
    await kez.page.getByLabel('Sharing The Island').waitFor();
    // Browsers play no sound on a page before the user has clicked.
    await film.page.mouse.click(10, 10);
    const memory = join(kez.userData, 'profiles/local/memory');
    const [folder = ''] = await readdir(memory);
    const said = async () => {
      const chat = await readFile(join(memory, folder, 'chat.jsonl'), 'utf8');
      const rows = chat
        .trim()
        .split('\n')
        .slice(20)
        .map((line) => JSON.parse(line));
      // A note in brackets tells her that she was interrupted.
      return rows.flatMap(({ role, text }) =>
        role === 'user' && !text.startsWith('(') ? [text] : [],
      );
    };
    const hasUnderstood = () =>
      kez.cloud.requests.some(({ body }) => JSON.stringify(body)?.includes('The audio said'));
    const questions: string[] = [];
    while (!hasUnderstood() && questions.length < MAX_SHOWINGS) {
      await play(
        film.page,
        lines.map(({ wav }) => wav),
      );
      questions.push(QUESTION);
      await display.sound.say(QUESTION);
      await expect.poll(said).toEqual(questions);
    }
    expect(hasUnderstood(), 'the film’s words are in a prompt').toBe(true);
    await film.close();
    await kez.end();
    await display.end();
  },
);
