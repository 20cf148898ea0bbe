import { type ChildProcess, spawn } from 'node:child_process';
import { existsSync } from 'node:fs';
import { cp, mkdir, mkdtemp, readdir, readFile, rm, stat, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import type { ThemeName } from '#shared/themes';
import { killPid } from '../../processes/killPid';
import { powershellPath } from '../../processes/powershell';
import { pause } from '../../service/pause';
import type { ProgressPlan } from './plan';

const DIR_PREFIX = 'kez-update-progress-';
const STALE_DIR_MS = 60 * 60_000;
const READY_TIMEOUT_MS = 12_000;
/** The limit for slow computers, once the window has begun to load. */
const READY_LOADED_CAP_MS = 20_000;
const POLL_MS = 100;
const MAX_REASON_LENGTH = 300;

const SCRIPT = 'update-progress.ps1';
const HELPER_FILES = [
  SCRIPT,
  'kez-text.png',
  'icon-64.png',
  'fonts/kez-oswald-600.ttf',
  'fonts/kez-rajdhani-500.ttf',
  'fonts/kez-rajdhani-600.ttf',
];

/** The settings for the script. */
export interface HelperConfig {
  lang: string;
  fallbackFonts: string;
  theme: ThemeName;
  copy: Readonly<Record<string, string>>;
  plan: ProgressPlan;
  version: string;
  /** The process names of the installer and the program. */
  installerName: string;
  appName: string;
  appExe: string;
  /** The longest time until the installer appears. */
  installerWaitSec: number;
}

export interface Helper {
  /** Whether the window is visible. */
  ready: boolean;
  /** Why the window isn't visible. */
  reason: string;
  dir: string;
  kill: () => Promise<void>;
}

/**
 * Shows a window that stays open while the program is closed. A script draws it, and communicates
 * through files in a folder. It writes "pid", "loaded", and "ready" or "failed". The file "cancel"
 * ends it.
 */
export async function launchUpdateProgressHelper(options: {
  resourcesDir: string;
  tmpRoot: string;
  config: HelperConfig;
}): Promise<Helper> {
  const { resourcesDir, tmpRoot, config } = options;
  await removeStale(tmpRoot);
  const dir = await mkdtemp(join(tmpRoot, DIR_PREFIX));
  let child: ChildProcess | undefined;
  const kill = async () => {
    child?.kill();
    await writeFile(join(dir, 'cancel'), 'cancel').catch(() => {});
    const pid = Number(await readFile(join(dir, 'pid'), 'utf8').catch(() => ''));
    if (Number.isInteger(pid) && pid > 0 && pid !== process.pid) await killPid(pid);
  };
  try {
    for (const file of HELPER_FILES) {
      await mkdir(dirname(join(dir, file)), { recursive: true });
      await cp(join(resourcesDir, file), join(dir, file));
    }
    await writeFile(join(dir, 'config.json'), JSON.stringify(config));
    child = startScript(dir);
  } catch (error) {
    return { ready: false, reason: `start failed: ${(error as Error).message}`, dir, kill };
  }
  const reason = await failureToShow(dir, child);
  if (reason) await kill();
  else child.unref();
  return { ready: !reason, reason: reason ?? '', dir, kill };
}

async function removeStale(tmpRoot: string): Promise<void> {
  const names = await readdir(tmpRoot).catch(() => []);
  for (const name of names.filter((name) => name.startsWith(DIR_PREFIX))) {
    const path = join(tmpRoot, name);
    const { mtimeMs = Date.now() } = (await stat(path).catch(() => undefined)) ?? {};
    if (Date.now() - mtimeMs > STALE_DIR_MS) await rm(path, { recursive: true }).catch(() => {});
  }
}

function startScript(dir: string): ChildProcess {
  const flags = '-NoLogo -NoProfile -NonInteractive -ExecutionPolicy Bypass -STA';
  const command = `"${powershellPath()}" ${flags} -File ${SCRIPT} -ConfigPath config.json`;
  // PowerShell needs a console, so it can't be detached. A shell starts it, and only that shell
  // ends with the program.
  return spawn(command, { cwd: dir, stdio: 'ignore', windowsHide: true, shell: true });
}

/** Waits for the window's first frame. Returns the reason if it doesn't appear. */
async function failureToShow(dir: string, child: ChildProcess): Promise<string | undefined> {
  const has = (name: string) => existsSync(join(dir, name));
  let failure: string | undefined;
  child.on('error', ({ message }) => {
    failure = `spawn error: ${message}`;
  });
  child.on('exit', (code, signal) => {
    if (code !== 0) failure = `exited early (${signal ? `signal ${signal}` : `code ${code}`})`;
  });
  const started = performance.now();
  const waited = () => performance.now() - started;
  while (true) {
    if (has('ready')) return undefined;
    if (has('failed')) {
      const reason = await readFile(join(dir, 'failed'), 'utf8').catch(() => '');
      return `window failed: ${reason.trim().slice(0, MAX_REASON_LENGTH) || 'unknown'}`;
    }
    if (failure) return failure;
    if (waited() >= READY_TIMEOUT_MS && !has('loaded')) {
      return `no first frame within ${READY_TIMEOUT_MS} ms`;
    }
    if (waited() >= READY_LOADED_CAP_MS) {
      return `no first frame within ${READY_LOADED_CAP_MS} ms (WPF loaded)`;
    }
    await pause(POLL_MS);
  }
}
