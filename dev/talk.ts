import { readdir, readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { NAME, storedProfile } from './bench/storedProfile';
import { ensureChromium } from './chromium';
import { startCloud } from './cloud/server';
import { Display } from './driver/display';
import { install } from './driver/install';
import { recordingOf } from './driver/microphone';
import { Program } from './driver/program';
import { makeScratchFolder } from './scratch';
import { Listener } from './talk/listener';
import { startModel } from './talk/model';
import { ANSWERS, OTHER, SCENES, type Scene, TELEVISION } from './talk/scenes';

// Calls one companion and then two, with real sound, and logs who says what when: `npm run talk --
// [SECONDS TO RECOGNISE] [TIMES] [SCENE]`.

const [recognising = 0.3, times = 1] = process.argv.slice(3, 5).map(Number);
const [only] = process.argv.slice(5);
/** How long a companion may go on speaking after the user has started. */
const MAX_OVERLAP_S = 0.7;
/** 12 dB quieter than the user. */
const TELEVISION_VOLUME = 0.25;

process.on('SIGINT', () => process.exit(130));
makeScratchFolder();
ensureChromium();

const begun = Date.now();
const faults: string[] = [];
const log = (text: string) =>
  console.log(`${((Date.now() - begun) / 1000).toFixed(2).padStart(8)}  ${text}`);
const fault = (text: string) => {
  faults.push(text);
  log(`FAULT: ${text}`);
};

const listener = new Listener();
for (const step of Object.values(SCENES).flat()) if ('say' in step) listener.learn(step.say);
for (const line of TELEVISION) listener.learn(line);
const prompts: string[] = [];
/** Whether an answer is on its way to the loudspeaker. */
let isAwaited = false;
const model = await startModel(ANSWERS, (text) => {
  prompts.push(text);
  isAwaited = !text.endsWith('(silence)');
  log(text);
});
const cloud = await startCloud({ modelServer: model.address });
// Let the cloud find the model first, because the build blocks this process.
await sleep(1000);
Object.assign(cloud.voices.delayMs, { hearing: recognising * 1000, speaking: 200 });
cloud.voices.recordings.add(recordingOf('hello'), 'hello');
cloud.voices.recordings.recognise = (wav) => {
  const text = listener.recognise(wav, Date.now() / 1000 - recognising);
  log(`  recognised ${(wav.length / 32_000).toFixed(1)} s: ${text || '(nothing)'}`);
  return text;
};

const display = await Display.open();
const { SPEAKERS } = process.env;
if (SPEAKERS) await display.sound.hearSpeakers(Number(SPEAKERS));
const kez = await Program.start(await install(), {
  cloud,
  env: display.env,
  prepare: async (userData) => {
    await storedProfile(2, 20)(userData);
    await rename(join(userData, 'profiles/local/characters'), `${NAME} 1`, OTHER);
  },
});

/** When the user started to speak, or 0 if they are silent. */
let talksSince = 0;
let soundsSince = 0;
let quietSince = 0;
const shown: string[] = [];
let television: NodeJS.Timeout | undefined;

try {
  const { page } = kez;
  await page.evaluate(async () => {
    const { read_in } = await window.kez.getConfig();
    await window.kez.saveConfig({ read_in, call_captions: true, call_convo_starters: false });
  });
  await page.reload();
  page.on('console', (message) => {
    const [, what, text = ''] = /^talk:(\w+) ?(.*)$/s.exec(message.text()) ?? [];
    if (what === 'on' && !soundsSince) {
      log('  sound on');
      soundsSince = Date.now();
      isAwaited = false;
    }
    if (what === 'off' && soundsSince) {
      log('  sound off');
      const both = talksSince && (Date.now() - Math.max(talksSince, soundsSince)) / 1000;
      if (both > MAX_OVERLAP_S) log(`  (both spoke for ${both.toFixed(1)} s)`);
      soundsSince = 0;
    }
    if (what !== 'line') return;
    log(`  shown: ${text}`);
    shown.push(text);
  });
  await page.evaluate(watch);
  for (let time = 0; time < times; time++) {
    for (const [title, scene] of Object.entries(SCENES)) {
      if (only && title !== only) continue;
      log(`── ${title}`);
      await play(page, scene);
    }
  }
} finally {
  await kez.end();
  await cloud.close();
  model.end();
  await display.end();
}
console.log(faults.length ? `\n${faults.length} faults:\n${faults.join('\n')}` : '\nno faults');
process.exit(faults.length ? 1 : 0);

async function play(page: Page, scene: Scene): Promise<void> {
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  for (const step of scene) {
    if ('call' in step) {
      const [first, ...others] = step.call;
      await press(`Open ${first}`);
      await press('Voice call');
      await page.getByRole('button', { name: 'Interrupt' }).waitFor();
      for (const name of others) {
        await press('Add a companion to the call');
        await page.getByText(name, { exact: true }).last().click();
        await page.keyboard.press('Escape');
      }
    } else if ('say' in step) {
      const before = prompts.length;
      const seconds = listener.expect(step.say);
      log(`USER: ${step.say} (${seconds.toFixed(1)} s)`);
      talksSince = Date.now();
      await display.sound.say(step.say, 'volume' in step ? step.volume : 1);
      talksSince = 0;
      if ('volume' in step || step.isNod) continue;
      await until(() => prompts.slice(before).join(' ').includes(step.say), 12 + recognising * 2);
      const whole = prompts.slice(before).join(' ').includes(step.say);
      if (!whole) fault(`"${step.say}" wasn't told whole`);
    } else if ('type' in step) {
      log(`USER types: ${step.type}`);
      const field = page.getByRole('textbox').last();
      await field.fill(step.type);
      await field.press('Enter');
    } else if ('press' in step) {
      log(`USER presses ${step.press}`);
      await press(step.press);
    } else if ('hear' in step) {
      const before = Date.now();
      await until(() => shown.some((text) => text.includes(step.hear)), 60);
      const isHeard = shown.some((text) => text.includes(step.hear));
      if (isHeard) log(`  answered after ${((Date.now() - before) / 1000).toFixed(1)} s`);
      else fault(`"${step.hear}" was never said`);
    } else if ('television' in step) {
      clearTimeout(television);
      const { television: pauseS } = step;
      if (pauseS !== 'off') watchTelevision(pauseS);
    } else if ('wait' in step) await sleep(step.wait * 1000);
    else await until(isQuiet, 60);
  }
}

function watchTelevision(pauseS: number, index = 0): void {
  const line = TELEVISION[index % TELEVISION.length] ?? '';
  const seconds = listener.expect(line);
  display.sound.say(line, TELEVISION_VOLUME).catch(() => {});
  const next = () => watchTelevision(pauseS, index + 1);
  television = setTimeout(next, (seconds + pauseS) * 1000);
}

/** Returns whether nobody has spoken for a while. */
function isQuiet(): boolean {
  if (soundsSince || talksSince || isAwaited) quietSince = 0;
  else quietSince ||= Date.now();
  return quietSince > 0 && Date.now() - quietSince > 3500;
}

async function until(holds: () => boolean, seconds: number): Promise<void> {
  quietSince = 0;
  const end = Date.now() + seconds * 1000;
  while (!holds() && Date.now() < end) await sleep(50);
}

async function rename(folder: string, from: string, to: string): Promise<void> {
  for (const file of await readdir(folder)) {
    const text = await readFile(join(folder, file), 'utf8');
    await writeFile(join(folder, file), text.replace(`"name":"${from}"`, `"name":"${to}"`));
  }
}

// This function runs in the page, so it can't use names from this file.
function watch(): void {
  const { play } = HTMLMediaElement.prototype;
  HTMLMediaElement.prototype.play = function (this: HTMLMediaElement) {
    this.addEventListener('playing', () => console.log('talk:on'));
    for (const event of ['pause', 'emptied']) {
      this.addEventListener(event, () => console.log('talk:off'));
    }
    return play.call(this);
  };
  let shown = '';
  setInterval(() => {
    const text = document.querySelector('[role=log] p:last-child')?.textContent ?? '';
    if (text && text !== shown) console.log(`talk:line ${text}`);
    shown = text;
  }, 50);
}
