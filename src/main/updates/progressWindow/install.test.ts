import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { app } from 'electron';
import { beforeEach, expect, test, vi } from 'vitest';
import { isAlive } from '../../processes/programOf';
import { freshUserData } from '../../profile/freshUserData';
import { userDataRoot } from '../../profile/scope';
import { updateState } from '../state';
import { installWithProgressWindow } from './install';

freshUserData();

const here = (...parts: string[]) => join(userDataRoot(), ...parts);

// Between the quotes of the command, this becomes Node and the path of a script.
vi.mock('../../processes/powershell', () => ({
  powershellPath: () => `${process.execPath}" "${here('window.js')}`,
}));

/** Replaces PowerShell by a Node script. Its last argument is the path of the settings. */
const play = (script: string) =>
  writeFileSync(here('window.js'), `const fs = require('node:fs');\n${script}`);

beforeEach(() => {
  vi.stubEnv('TMPDIR', userDataRoot());
  vi.stubEnv('TEMP', userDataRoot());
  writeFileSync(here('Kez Setup 1.5.0.exe'), '');
  return () => vi.unstubAllEnvs();
});

async function install(quit = () => void app.emit('before-quit')) {
  const quitAndInstall = vi.fn(quit);
  const installerPath = here('Kez Setup 1.5.0.exe');
  await installWithProgressWindow({
    quitAndInstall,
    installerPath,
    version: 'v1.5.0',
    minHoldMs: 0,
  });
  return quitAndInstall;
}

test('the installer is hidden behind our own window', async () => {
  play(`fs.copyFileSync(process.argv.at(-1), '../seen.json');
    fs.writeFileSync('ready', '');
    setTimeout(() => {}, 1000);`);
  expect(await install()).toHaveBeenCalledWith(true, true);
  expect(JSON.parse(readFileSync(here('seen.json'), 'utf8'))).toMatchObject({
    lang: 'en',
    version: '1.5.0',
    installerName: 'Kez Setup 1.5.0',
    plan: { estimateSec: 100, startShare: 0.4, openingFillSec: 0.5 },
  });
  expect((await updateState.read()).installTiming).toMatchObject({ progressWindow: true });
});

test.each([
  ['cannot be shown', 'fs.writeFileSync("failed", "no WPF"); setTimeout(() => {}, 9000);'],
  ['ends at once', 'process.exit(3);'],
])('the installer shows its own window if ours %s', async (_what, script) => {
  play(script);
  expect(await install()).toHaveBeenCalledWith(false, true);
  expect((await updateState.read()).installTiming).toMatchObject({ progressWindow: false });
});

test('the progress window closes if the program doesn’t quit', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'], shouldAdvanceTime: true });
  try {
    play(`for (const path of ['pid', '../shown', 'ready']) fs.writeFileSync(path, \`\${process.pid}\`);
      setTimeout(() => {}, 60_000);`);
    expect(await install(() => {})).toHaveBeenCalledWith(true, true);
    const window = Number(readFileSync(here('shown'), 'utf8'));
    expect(isAlive(window)).toBe(true);
    await vi.advanceTimersByTimeAsync(6000);
    await vi.waitFor(() => expect(isAlive(window)).toBe(false));
  } finally {
    vi.useRealTimers();
  }
});
