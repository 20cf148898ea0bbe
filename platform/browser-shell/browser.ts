import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { accessSync, constants, mkdirSync, renameSync, writeFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { createInterface } from 'node:readline';
import type { Readable, Writable } from 'node:stream';
import { Connection } from './cdp';
import { switchOf } from './commandLine';
import { applicationLocale, systemLanguages } from './languages';
import { getPath } from './paths';

/** Whether windows are only drawn in memory, as in tests and on machines without a display. */
export const isHeadless =
  process.env.BROWSER_SHELL_HEADLESS === '1' ||
  (process.platform === 'linux' && !process.env.DISPLAY && !process.env.WAYLAND_DISPLAY);

// Prefer the headless shell, which starts twice as fast.
const programs = [
  ...(isHeadless ? ['chromium-headless-shell'] : []),
  'chromium',
  'chromium-browser',
  'google-chrome',
];

const commonSwitches = [
  '--no-first-run',
  '--no-default-browser-check',
  '--no-startup-window',
  '--disable-background-networking',
  '--disable-breakpad',
  '--disable-component-update',
  '--disable-default-apps',
  '--disable-extensions',
  '--disable-quic',
  '--disable-sync',
  '--hide-crash-restore-bubble',
  '--password-store=basic',
];

const electronSwitches = [
  '--autoplay-policy=no-user-gesture-required',
  '--block-new-web-contents',
  // Hidden pages keep running at full speed, which the program mostly needs.
  '--disable-background-timer-throttling',
  '--disable-backgrounding-occluded-windows',
  '--disable-renderer-backgrounding',
  // One process for each window, whatever its frames show.
  '--disable-site-isolation-trials',
];

/**
 * Without a display, nobody can answer a permission request, and a beep replaces the microphone.
 */
const headlessSwitches = [
  '--headless=new',
  '--use-fake-device-for-media-stream',
  '--use-fake-ui-for-media-stream',
];

/** The title by which the browser finds the window to capture. */
export const CAPTURED_TITLE = `captured-by-${process.pid}`;

/** Don't ask the user what to capture, because the program has already chosen. */
const displaySwitches = [
  `--auto-select-window-capture-source-by-title=${CAPTURED_TITLE}`,
  '--auto-select-desktop-capture-source=Entire screen',
];

const unwantedFeatures = [
  'IsolateOrigins',
  'site-per-process',
  'MediaRouter',
  'OptimizationHints',
  'Translate',
];

/** The file with the address of the browser's developer tools. */
const debugFile = process.env.BROWSER_SHELL_DEBUG_FILE;
// If this program starts another of ours, that one writes its own file.
if (debugFile) process.env.BROWSER_SHELL_DEBUG_FILE = `${debugFile}-2`;

/** The environment for a program that replaces this one. */
export const ownEnvironment = (): NodeJS.ProcessEnv => ({
  ...process.env,
  BROWSER_SHELL_DEBUG_FILE: debugFile,
});

interface Browser {
  process: ChildProcess;
  connection: Connection;
}

let running: Promise<Browser> | undefined;
let quitting = false;

/** Connects to the program's browser, which starts at the first call. */
export async function browser(): Promise<Connection> {
  running ??= start();
  return (await running).connection;
}

/** Returns the process that owns the program's windows. */
export const browserPid = async (): Promise<number | undefined> => (await running)?.process.pid;

/** Closes the browser normally, so that it saves what its pages have stored. */
export async function endBrowser(): Promise<void> {
  quitting = true;
  const browser = await running?.catch(() => undefined);
  if (!browser || hasEnded(browser.process)) return;
  const timer = setTimeout(() => browser.process.kill('SIGKILL'), 5000);
  browser.connection.browser.sendAndForget('Browser.close');
  await once(browser.process, 'exit');
  clearTimeout(timer);
}

const hasEnded = (child: ChildProcess) => child.exitCode !== null || child.signalCode !== null;

export const profileFolder = (): string => join(getPath('sessionData'), 'Browser');

async function start(): Promise<Browser> {
  const profile = profileFolder();
  mkdirSync(profile, { recursive: true });
  const child = spawn(
    process.env.BROWSER_SHELL_CHROMIUM || findProgram(),
    [
      `--user-data-dir=${profile}`,
      '--remote-debugging-pipe',
      ...(debugFile ? ['--remote-debugging-port=0'] : []),
      ...(isHeadless ? headlessSwitches : displaySwitches),
      // As root, Chromium starts only without its sandbox.
      ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
      ...commonSwitches,
      ...electronSwitches,
      `--enable-features=${['NetworkServiceInProcess2', ...switchOf('enable-features')]}`,
      `--disable-features=${[...unwantedFeatures, ...switchOf('disable-features')]}`,
    ],
    {
      stdio: ['ignore', 'ignore', 'pipe', 'pipe', 'pipe'],
      // A process group of its own, so that Ctrl+C doesn't reach the browser directly.
      detached: true,
      env: {
        ...process.env,
        LANGUAGE: [applicationLocale(), ...systemLanguages()].join(':').replaceAll('-', '_'),
        // If the user's locale isn't installed, pages hang in folders with letters beyond ASCII.
        LC_ALL: 'C.UTF-8',
      },
    },
  );
  const [, , complaints, input, output] = child.stdio as [null, null, Readable, Writable, Readable];
  const lastWords: string[] = [];
  createInterface(complaints).on('line', (line) => {
    lastWords.push(line);
    if (lastWords.length > 3) lastWords.shift();
    const [, address] = /^DevTools listening on (ws:\S+)/.exec(line) ?? [];
    if (address && debugFile) {
      writeFileSync(`${debugFile}.draft`, address);
      renameSync(`${debugFile}.draft`, debugFile);
    }
  });
  process.on('exit', () => child.kill('SIGKILL'));
  const connection = new Connection(input, output);
  child.on('exit', (code, signal) => {
    if (quitting) return connection.close();
    console.error(`Chromium ended by itself (${signal ?? code}):\n${lastWords.join('\n')}`);
    process.exit(1);
  });
  await Promise.race([
    connection.browser.send('Target.setDiscoverTargets', { discover: true }),
    once(child, 'error').then(([error]) => Promise.reject(error)),
  ]);
  return { process: child, connection };
}

export function findProgram(): string {
  const folders = (process.env.PATH ?? '').split(delimiter);
  const paths = programs.flatMap((name) => folders.map((folder) => join(folder, name)));
  const path = paths.find((path) => {
    try {
      accessSync(path, constants.X_OK);
      return true;
    } catch {
      return false;
    }
  });
  if (!path) throw new Error('Chromium is not installed');
  return path;
}
