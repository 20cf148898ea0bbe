import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, openSync, readFileSync, writeFileSync } from 'node:fs';
import { constants } from 'node:os';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { ensureChromium } from './chromium';
import { startDevelopmentCloud } from './cloud/development';
import { debugAddress } from './driver/debugAddress';
import { ELECTRON_ARGS, findElectron, REACH_THIS_COMPUTER } from './electron';
import { installPackages } from './packages.mjs';
import { makeScratchFolder } from './scratch';
import { buildIfChanged } from './sources';

/** On a slow disk, the program may need 52 seconds to store everything. */
const SECONDS_TO_QUIT = 60;
/** The program's output, for developers. */
const LOG = '.cache/kez.log';

const { DISPLAY, WAYLAND_DISPLAY, KEZ_API_URL } = process.env;
const hasDisplay = process.platform !== 'linux' || Boolean(DISPLAY || WAYLAND_DISPLAY);

const electron = hasDisplay ? findElectron() : undefined;
if (!electron) ensureChromium();
const [cloud] = await Promise.all([
  KEZ_API_URL ? undefined : startDevelopmentCloud(),
  buildIfChanged(electron ? 'electron' : 'browser'),
]);

const env: NodeJS.ProcessEnv = {
  // The faces of the built-in companions.
  KEZ_FACEPACK_DIR: join(import.meta.dirname, '../resources/facepacks'),
  ...process.env,
  ...cloud?.env,
};
// On Linux, rooms can't be shown behind the desktop's icons.
if (process.platform === 'linux') env.KEZ_KEZLINK_FAKE_DESKTOP ??= '1';
if (!hasDisplay) {
  env.BROWSER_SHELL_HEADLESS = '1';
  // Only on request: through this address, other users of the machine could read all files of this
  // one.
  if (env.KEZ_DEV_TOOLS === '1') {
    env.BROWSER_SHELL_DEBUG_FILE = join(makeScratchFolder(), 'devtools');
  } else {
    console.log(
      'No display here: Kez runs without a window. To see it in a browser: KEZ_DEV_TOOLS=1 npm start',
    );
  }
}
mkdirSync('.cache', { recursive: true });
writeFileSync(LOG, '');
// Append, because an earlier run may still be writing.
const log = openSync(LOG, 'a');
const main = electron ? [...ELECTRON_ARGS, '.'] : ['dist/main/index.js'];
const args = [...main, ...(cloud ? [REACH_THIS_COMPUTER] : [])];
const program = spawn(electron ?? process.execPath, [...args, ...process.argv.slice(3)], {
  stdio: ['ignore', log, log],
  env,
  // In its own process group, so that Ctrl+C reaches only this process, which then ends the
  // program.
  detached: process.platform !== 'win32',
});
console.log(`Kez runs until you close it or press Ctrl+C. What it logs is in ${LOG}.`);
// Companions need these packages for Minecraft. The window opens without waiting for them.
void installPackages('packs/minecraft', (why) =>
  console.error(`Companions can't play Minecraft yet. ${why}`),
);
let isQuitting = false;
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.on(signal, quit);
if (env.BROWSER_SHELL_DEBUG_FILE) {
  printInspectorAddress(env.BROWSER_SHELL_DEBUG_FILE).catch(() => {}); // it has ended already
}

const [code, signal] = await once(program, 'exit');
if (code !== 0 && !isQuitting) {
  const lastWords = readFileSync(LOG, 'utf8').trim().split('\n').slice(-10).join('\n');
  console.error(`\nKez has ended (${code ?? signal}). Its last words:\n${lastWords}`);
}
process.exit(code ?? 128 + constants.signals[signal as NodeJS.Signals]);

/** Asks the program to quit. Kills it if it doesn't, or at the second call. */
function quit(): void {
  if (isQuitting) return void program.kill('SIGKILL');
  isQuitting = true;
  // On Windows, a signal would kill the program, so close its windows instead.
  if (process.platform === 'win32') spawn('taskkill', ['/PID', `${program.pid}`]);
  else program.kill('SIGTERM');
  setTimeout(() => program.kill('SIGKILL'), SECONDS_TO_QUIT * 1000).unref();
}

/** Prints the address at which Chromium's developer tools show the main window, live and usable. */
async function printInspectorAddress(debugFile: string): Promise<void> {
  const { host } = new URL(await debugAddress(debugFile));
  for (;;) {
    const answer = await fetch(`http://${host}/json`);
    const pages = (await answer.json()) as { id: string; url: string }[];
    // Other windows have their own name behind the question mark.
    const page = pages.find(({ url }) => /\/index\.html(\?main\b|$)/.test(url));
    if (page) {
      const inspector = `http://${host}/devtools/inspector.html?ws=${host}/devtools/page/${page.id}`;
      console.log(`See it in Chromium at ${inspector}`);
      return;
    }
    await sleep(100);
  }
}
