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

const SECONDS_TO_QUIT = 15;
/** What the program says is for whoever works on it. */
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
// Rooms can't be behind the icons of a desktop there.
if (process.platform === 'linux') env.KEZ_KEZLINK_FAKE_DESKTOP ??= '1';
if (!hasDisplay) {
  env.BROWSER_SHELL_HEADLESS = '1';
  // Only when asked: at that address, other users of the machine could read all that this one may.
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
// A run that is still going on adds to the same one.
const log = openSync(LOG, 'a');
const main = electron ? [...ELECTRON_ARGS, '.'] : ['dist/main/index.js'];
const args = [...main, ...(cloud ? [REACH_THIS_COMPUTER] : [])];
const program = spawn(electron ?? process.execPath, [...args, ...process.argv.slice(3)], {
  stdio: ['ignore', log, log],
  env,
  // A process group of its own: Ctrl+C reaches the program through us alone.
  detached: process.platform !== 'win32',
});
console.log(`Kez runs until you close it or press Ctrl+C. What it logs is in ${LOG}.`);
// With these, companions play Minecraft. Nobody has to wait for them to see the window.
void installPackages('packs/minecraft', (why) =>
  console.error(`Companions can't play Minecraft yet. ${why}`),
);
let asked = false;
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.on(signal, quit);
if (env.BROWSER_SHELL_DEBUG_FILE) {
  printInspectorAddress(env.BROWSER_SHELL_DEBUG_FILE).catch(() => {}); // it has ended already
}

const [code, signal] = await once(program, 'exit');
if (code !== 0 && !asked) {
  const lastWords = readFileSync(LOG, 'utf8').trim().split('\n').slice(-10).join('\n');
  console.error(`\nKez has ended (${code ?? signal}). Its last words:\n${lastWords}`);
}
process.exit(code ?? 128 + constants.signals[signal as NodeJS.Signals]);

/** Asks the program to quit; one that doesn't, or is asked twice, is ended. */
function quit(): void {
  if (asked) return void program.kill('SIGKILL');
  asked = true;
  // On Windows a signal ends a program at once; this closes its windows instead.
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
    const page = pages.find(({ url }) => url.endsWith('/index.html'));
    if (page) {
      const inspector = `http://${host}/devtools/inspector.html?ws=${host}/devtools/page/${page.id}`;
      console.log(`See it in Chromium at ${inspector}`);
      return;
    }
    await sleep(100);
  }
}
