import { chmodSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { app } from 'electron';
import { beforeEach, expect, test, vi } from 'vitest';
import { isAlive } from '../../processes/programOf';
import { freshUserData } from '../../profile/freshUserData';
import { userDataRoot } from '../../profile/scope';
import { updateState } from '../state';
import { installWithProgressWindow } from './install';

freshUserData();

const here = (...parts: string[]) => join(userDataRoot(), ...parts);

/** Replaces PowerShell by a shell script. Its last argument is the path of the settings. */
function play(script: string): void {
  const path = here('System32/WindowsPowerShell/v1.0/powershell.exe');
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, `#!/bin/sh\n${script}\n`);
  chmodSync(path, 0o755);
}

beforeEach(() => {
  vi.stubEnv('SystemRoot', userDataRoot());
  vi.stubEnv('TMPDIR', userDataRoot());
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
  play('for last; do :; done; cp "$last" ../seen.json; touch ready; sleep 1');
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
  ['cannot be shown', 'printf "no WPF" > failed; sleep 9'],
  ['ends at once', 'exit 3'],
])('the installer shows its own window if ours %s', async (_what, script) => {
  play(script);
  expect(await install()).toHaveBeenCalledWith(false, true);
  expect((await updateState.read()).installTiming).toMatchObject({ progressWindow: false });
});

test('the progress window closes if the program doesn’t quit', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'], shouldAdvanceTime: true });
  try {
    play('echo $$ > pid; echo $$ > ../shown; touch ready; exec sleep 60');
    expect(await install(() => {})).toHaveBeenCalledWith(true, true);
    const window = Number(readFileSync(here('shown'), 'utf8'));
    expect(isAlive(window)).toBe(true);
    await vi.advanceTimersByTimeAsync(6000);
    await vi.waitFor(() => expect(isAlive(window)).toBe(false));
  } finally {
    vi.useRealTimers();
  }
});
