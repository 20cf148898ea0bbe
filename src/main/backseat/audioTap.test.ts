import { readdir } from 'node:fs/promises';
import { join } from 'node:path';
import { app, type WebContents } from 'electron';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { writeProgram } from '../processes/testProgram';
import { freshUserData } from '../profile/freshUserData';
import { userDataRoot } from '../profile/scope';
import { logger } from '../service/log';
import { startAudioTap, stopAudioTap } from './audioTap';

freshUserData();
const { platform } = process;
const setPlatform = (value: NodeJS.Platform) =>
  Object.defineProperty(process, 'platform', { value });
beforeEach(() => {
  setPlatform('darwin');
  // On a busy machine, the helper would exceed its time limits.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  vi.spyOn(app, 'getAppPath').mockReturnValue(userDataRoot());
  vi.spyOn(logger, 'warn').mockReturnValue();
});
afterEach(() => {
  stopAudioTap();
  setPlatform(platform);
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const tapFolder = () => join(userDataRoot(), 'resources/audio-tap');

/** Installs a script in place of the audio tap. */
const installFakeTap = (script: string) => writeProgram(join(tapFolder(), 'kez-audio-tap'), script);

const READY = `process.stderr.write('{"event":"ready"}\\n');`;
const UNTIL_STOPPED = `process.stdin.on('end', () => process.exit(0)).resume();`;

function testPage() {
  const heard: Buffer[] = [];
  const send = (_channel: string, batch: Buffer) => void heard.push(batch);
  return { heard, page: { isDestroyed: () => false, send } as unknown as WebContents };
}

test('a page receives all sound, in whole frames and large enough batches', async () => {
  installFakeTap(`${READY}
    const sound = Buffer.from(Float32Array.from({ length: 12_000 }, (_, i) => i).buffer);
    const write = (at) => at < sound.length &&
      process.stdout.write(sound.subarray(at, at + 4099), () => setTimeout(write, 1, at + 4099));
    write(0);
    ${UNTIL_STOPPED}`);
  const { heard, page } = testPage();
  expect(await startAudioTap(page)).toEqual({ sampleRate: 48_000, channels: 2 });
  // An incomplete batch waits for more sound.
  await expect.poll(() => Buffer.concat(heard).length).toBeGreaterThan(48_000 - 19_200);
  for (const { length } of heard) expect([length % 8, length >= 19_200]).toEqual([0, true]);
  const samples = new Float32Array(new Uint8Array(Buffer.concat(heard)).buffer);
  expect(samples.findIndex((sample, i) => sample !== i)).toBe(-1);
});

test.each([
  ['says why it fails', `console.error('{"event":"error","message":"no display found"}')`],
  ['ends without a word', ''],
])('sharing continues without sound if the audio helper %s', async (_, script) => {
  installFakeTap(script);
  expect(await startAudioTap(testPage().page)).toBeNull();
  if (script) expect(logger.warn).toHaveBeenCalledWith('backseat audio tap: no display found');
});

test('sharing continues without sound if the audio helper is missing', async () => {
  expect(await startAudioTap(testPage().page)).toBeNull();
  expect(logger.warn).toHaveBeenCalledWith(expect.stringContaining('binary missing'));
});

test('starting the audio helper for another page ends the first one', async () => {
  installFakeTap(`${READY} setInterval(() => process.stdout.write(Buffer.alloc(19_200)), 5);
    process.stdin.on('end', () => {
      fs.writeFileSync(__dirname + '/ended', '');
      process.exit(0);
    }).resume();`);
  const [first, second] = [testPage(), testPage()];
  await startAudioTap(first.page);
  await startAudioTap(second.page);
  await expect.poll(() => readdir(tapFolder())).toContain('ended');
  await expect.poll(() => second.heard.length).toBeGreaterThan(0);
});
