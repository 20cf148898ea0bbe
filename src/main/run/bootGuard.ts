import { mkdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { codeOf } from '#shared/codedError';
import { errorName, logger } from '../service/log';
import { writeFileDurableSync } from '../storage/durable';
import {
  type Boot,
  type BootState,
  BootStateSchema,
  beginBoot,
  FAILURE_THRESHOLD,
  type FailureKind,
  freshBootState,
  markFailure,
  markInProcessSafe,
  markNeutral,
  markSuccess,
  quitVerdict,
  requestNormalStart,
} from './bootState';

const BOOT_STATE_FILE = 'boot-state.json';
const SUCCESS_HOLD_MS = 5000;
const KILLED_GRACE_MS = 3000;

/** The current start. It is judged once: as a success, a failure, or neither. */
interface Start {
  /** The file for the verdict, or `null` in a development build, which stores none. */
  file: string | null;
  appVersion: string;
  startedAt: number;
  phase: 'judging' | 'decided' | 'safe';
  ready?: boolean;
  /** The main window closed before it was ready. The quit reports this as a failure. */
  failedOnClose?: boolean;
  holdTimer?: NodeJS.Timeout;
  killedTimer?: NodeJS.Timeout;
}

let current: Start = { file: null, appVersion: '0.0.0', startedAt: 0, phase: 'judging' };
let state = freshBootState();
let relaunch = (): void => {};
let announce = (_startedAt: number): void => {};

const log = (message: string) => logger.info(`boot: ${message}`);

/** Begins a start. Chooses normal or safe mode by the results of earlier starts. */
export function initBootGuard(options: {
  userData: string;
  appVersion: string;
  persistent: boolean;
  forceSafe: boolean;
  /** Starts the program again and ends this process. */
  relaunch: () => void;
}): Omit<Boot, 'state'> & { unfinished: { at: number; appVersion: string } | null } {
  const { appVersion, forceSafe } = options;
  const now = Date.now();
  const file = options.persistent ? join(options.userData, BOOT_STATE_FILE) : null;
  const prev = file ? readBootState(file) : freshBootState();
  const { mode, reason, ...boot } = beginBoot(prev, { appVersion, now, forceSafe });

  current = { file, appVersion, startedAt: now, phase: mode === 'safe' ? 'safe' : 'judging' };
  relaunch = options.relaunch;
  save(boot.state);
  log(`mode=${mode}${reason ? ` reason=${reason}` : ''} failures=${state.failures}`);

  const { pending } = prev;
  return { mode, reason, unfinished: pending?.mode === 'normal' ? pending : null };
}

/** Sets the only listener to a failed start. It receives the time when the start began. */
export function onStartFailed(listener: (startedAt: number) => void): void {
  announce = (startedAt) => {
    try {
      listener(startedAt);
    } catch (error) {
      logger.warn(`boot guard: failed start not recorded: ${(error as Error).message}`);
    }
  };
}

/** The main window's page is ready. The start succeeds if the page survives the next seconds. */
export function noteRendererReady(): void {
  if (current.phase !== 'judging') return;
  current.ready = true;
  // A page that was killed has loaded again.
  clearTimeout(current.killedTimer);
  current.killedTimer = undefined;
  current.holdTimer ??= setTimeout(succeed, SUCCESS_HOLD_MS).unref();
}

function succeed(): void {
  decide();
  save(markSuccess(state));
  log('start succeeded');
}

function decide(): void {
  current.phase = 'decided';
  clearTimers();
}

function clearTimers(): void {
  clearTimeout(current.holdTimer);
  clearTimeout(current.killedTimer);
  current.holdTimer = current.killedTimer = undefined;
}

export function reportStartupFailure(kind: FailureKind, error?: unknown): void {
  if (current.phase !== 'judging') return;
  clearTimers();
  current.ready = false;
  const failed = { appVersion: current.appVersion, now: Date.now() };
  const saved = save(markFailure(state, kind, failed));
  const details = error === undefined ? kind : `${kind}, ${errorName(error)}`;
  log(`start failed (${details}), failures=${state.failures}`);
  if (!current.file) return;

  if (saved) {
    decide();
    announce(current.startedAt);
    relaunch();
  } else if (state.failures >= FAILURE_THRESHOLD) {
    current.phase = 'safe';
    save(markInProcessSafe(state, kind, failed));
    announce(current.startedAt);
  }
}

/** The main window's page process has ended. `reason` comes from the shell. */
export function noteRendererGone(reason: string): void {
  if (current.phase !== 'judging' || reason === 'clean-exit') return;
  const fail = () => reportStartupFailure('renderer_gone');
  // Wait: a system that shuts down kills pages shortly before it ends the program.
  if (reason === 'killed') current.killedTimer ??= setTimeout(fail, KILLED_GRACE_MS).unref();
  else fail();
}

export function noteMainWindowClosed(): void {
  if (current.phase === 'judging') current.failedOnClose = endedInFailure('main window closed');
}

export function noteQuitting(): void {
  if (current.phase === 'safe') {
    save(markNeutral(state));
  } else if (current.failedOnClose || (current.phase === 'judging' && endedInFailure('quit'))) {
    current.failedOnClose = false;
    announce(current.startedAt);
  }
}

/** Judges a start that ends early. Returns whether to report it as a failure. */
function endedInFailure(cause: string): boolean {
  const now = Date.now();
  const verdict = quitVerdict({ ...current, now });
  if (verdict === 'success') {
    succeed();
    return false;
  }
  decide();
  if (verdict === 'neutral') {
    save(markNeutral(state));
    return false;
  }
  save(markFailure(state, 'renderer_never_ready', { appVersion: current.appVersion, now }));
  log(`${cause} before the window came up; counted as a failed start`);
  return current.file !== null;
}

/** The process ends for a harmless reason, such as an update. */
export function noteNeutralExit(): void {
  if (current.phase === 'decided') return;
  decide();
  save(markNeutral(state));
}

export function requestNormalStartNext(): void {
  save(requestNormalStart(state));
}

/** Returns the report of the last safe mode, and deletes it. */
export function takeSafeModeReport(): BootState['report'] {
  const { report } = state;
  if (report) save({ ...state, report: null });
  return report;
}

function readBootState(file: string): BootState {
  try {
    return BootStateSchema.parse(JSON.parse(readFileSync(file, 'utf8')));
  } catch {
    return freshBootState();
  }
}

/** Returns whether the state was saved for the next start. */
function save(next: BootState): boolean {
  state = next;
  if (!current.file) return false;
  try {
    mkdirSync(dirname(current.file), { recursive: true });
    writeFileDurableSync(current.file, `${JSON.stringify(state)}\n`);
    return true;
  } catch (error) {
    logger.warn(`boot guard: could not write state (${codeOf(error) ?? 'error'})`);
    return false;
  }
}
