import { spawn } from 'node:child_process';
import { dirname } from 'node:path';
import { app } from 'electron';
import semver from 'semver';
import { isAlive, programOf } from '../../processes/programOf';
import { pause } from '../../service/pause';
import { log, newProgram, newRoot, newVersion, nsisInstallFor } from './places';
import { retargetPins } from './shortcuts';
import { type MoveState, readState, writeState } from './state';

/** The process id of the old copy. The new copy waits for its end. */
export const WAIT_PID = 'KEZ_MIGRATION_WAIT_PID';
const WAIT_MS = 60_000;
const POLL_MS = 100;
/** The longest time that the new copy may need for its first start. */
const REDIRECT_BOOT_GRACE_MS = 3 * 60_000;
/** A user who starts the program again within this time only finds the first start slow. */
const START_MS = 20_000;
/** The longest time that the setup program may take. */
const INSTALL_MAX_MS = 15 * 60_000;
/** After this many attempts, the move is given up. */
export const MAX_INSTALL_ATTEMPTS = 3;

/** Prepares the start of the new copy. Returns whether it may go on. */
export async function bootNew(): Promise<boolean> {
  const before = Number(process.env[WAIT_PID]);
  delete process.env[WAIT_PID];
  for (let ms = 0; ms < WAIT_MS && isAlive(before); ms += POLL_MS) await pause(POLL_MS);

  const state = readState();
  if (state?.phase === 'installed' || state?.phase === 'done') {
    writeState({ ...state, velopackSeenAt: Date.now() });
  }
  if (!state || !(await isInstalling(state))) return true;
  log('launch exited early: the NSIS copy is still installing this one');
  return false;
}

/**
 * Whether the setup program is running. Checks the program's name, since process ids are reused.
 */
export async function isInstalling({ phase, pid = 0, at }: MoveState): Promise<boolean> {
  const isRecent = Date.now() - at < INSTALL_MAX_MS;
  if (phase !== 'installing' || pid === process.pid || !isRecent || !isAlive(pid)) return false;
  return /^kez\.exe$/i.test((await programOf(pid)) ?? 'kez.exe');
}

/**
 * Starts the new copy if the user has started the old one. Returns whether the old one should go
 * on.
 */
export async function bootOld(): Promise<boolean> {
  const state = readState();
  const program = newProgram();
  if (!state || !/^(installed|done)$/.test(state.phase) || !program) return true;
  const [ownVersion, otherVersion] = [app.getVersion(), newVersion()];
  if (otherVersion && semver.gt(ownVersion, otherVersion)) {
    log(
      `this NSIS copy (${ownVersion}) is newer than the Velopack copy (${otherVersion}); running it`,
    );
    return keepOldCopy(state, `nsis copy ${ownVersion} is newer than velopack ${otherVersion}`);
  }
  const { redirectAt = 0 } = state;
  if (Date.now() - redirectAt < REDIRECT_BOOT_GRACE_MS && !(await hasComeUp(redirectAt))) {
    log('the Velopack copy did not start after the last hand-off; staying on the NSIS copy');
    return keepOldCopy(state, 'velopack copy did not start');
  }
  log(`this NSIS copy was replaced; starting ${program}`);
  writeState({ ...state, redirectAt: Date.now(), velopackSeenAt: undefined });
  const started = startNew(program, process.argv.slice(1));
  if (!started) log('redirect failed; running this copy');
  return !started;
}

/** Whether the new copy has started since the last redirect. */
async function hasComeUp(redirectAt: number): Promise<boolean> {
  const isSeen = () => readState()?.velopackSeenAt !== undefined;
  for (let ms = 0; ms < START_MS && Date.now() - redirectAt < START_MS; ms += POLL_MS) {
    if (isSeen()) return true;
    await pause(POLL_MS);
  }
  return isSeen();
}

export function startNew(program: string, args: string[], env: NodeJS.ProcessEnv = {}): boolean {
  const child = spawn(program, args, {
    cwd: dirname(program),
    detached: true,
    stdio: 'ignore',
    env: { ...process.env, ...env },
  });
  // A process that didn't start has no `pid`, and emits the error later.
  child.on('error', ({ message }) => log(`${program} did not start: ${message}`));
  child.unref();
  return child.pid !== undefined;
}

/** Keeps the old copy for good, and points the user's shortcuts back to it. */
function keepOldCopy(state: MoveState, error: string): true {
  const attempts = Math.max(state.attempts, MAX_INSTALL_ATTEMPTS);
  writeState({ ...state, phase: 'failed', attempts, error });
  void app.whenReady().then(async () => {
    const [root, here] = [newRoot(), nsisInstallFor(process.execPath)];
    if (root && here) await retargetPins(root, process.execPath);
  });
  return true;
}
