import { spawn } from 'node:child_process';
import { dirname } from 'node:path';
import { app } from 'electron';
import semver from 'semver';
import { isAlive, programOf } from '../../processes/programOf';
import { pause } from '../../service/pause';
import { log, newProgram, newRoot, newVersion, nsisInstallFor } from './places';
import { retargetPins } from './shortcuts';
import { type MoveState, readState, writeState } from './state';

/** The new copy lets the old one end first, which names itself here. */
export const WAIT_PID = 'KEZ_MIGRATION_WAIT_PID';
const WAIT_MS = 30_000;
const POLL_MS = 100;
/** The new copy may take so long to start for the first time. */
const REDIRECT_BOOT_GRACE_MS = 3 * 60_000;
/** Whoever clicks again so soon only finds it slow. */
const START_MS = 20_000;
/** As long as the setup program may take. */
const INSTALL_MAX_MS = 15 * 60_000;
/** From here on the move isn't tried any more. */
export const MAX_INSTALL_ATTEMPTS = 3;

/** Both answer whether this copy goes on. */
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

/** The setup program runs. An old process id that was given away says nothing. */
export async function isInstalling({ phase, pid = 0, at }: MoveState): Promise<boolean> {
  const isRecent = Date.now() - at < INSTALL_MAX_MS;
  if (phase !== 'installing' || pid === process.pid || !isRecent || !isAlive(pid)) return false;
  return /^kez\.exe$/i.test((await programOf(pid)) ?? 'kez.exe');
}

/** Sends whoever starts the old copy on to the new one. */
export async function bootOld(): Promise<boolean> {
  const state = readState();
  const program = newProgram();
  if (!state || !/^(installed|done)$/.test(state.phase) || !program) return true;
  const [mine, other] = [app.getVersion(), newVersion()];
  if (other && semver.gt(mine, other)) {
    log(`this NSIS copy (${mine}) is newer than the Velopack copy (${other}); running it`);
    return stay(state, `nsis copy ${mine} is newer than velopack ${other}`);
  }
  const { redirectAt = 0 } = state;
  if (Date.now() - redirectAt < REDIRECT_BOOT_GRACE_MS && !(await hasComeUp(redirectAt))) {
    log('the Velopack copy did not start after the last hand-off; staying on the NSIS copy');
    return stay(state, 'velopack copy did not start');
  }
  log(`this NSIS copy was replaced; starting ${program}`);
  writeState({ ...state, redirectAt: Date.now(), velopackSeenAt: undefined });
  const started = startNew(program, process.argv.slice(1));
  if (!started) log('redirect failed; running this copy');
  return !started;
}

/** Whether the new copy has come up since it was last started in the old one's place. */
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
  // One that didn't start has no id, and tells why a moment later.
  child.on('error', ({ message }) => log(`${program} did not start: ${message}`));
  child.unref();
  return child.pid !== undefined;
}

/** The old copy goes on for good, and the user's shortcuts lead to it again. */
function stay(state: MoveState, error: string): true {
  const attempts = Math.max(state.attempts, MAX_INSTALL_ATTEMPTS);
  writeState({ ...state, phase: 'failed', attempts, error });
  void app.whenReady().then(async () => {
    const [root, here] = [newRoot(), nsisInstallFor(process.execPath)];
    if (root && here) await retargetPins(root, process.execPath);
  });
  return true;
}
