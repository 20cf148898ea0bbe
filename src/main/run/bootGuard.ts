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

/** Each start is judged once: as a success, a failure, or neither. */
interface Start {
  /** Where the verdict is kept; null in a development build, which remembers nothing. */
  file: string | null;
  appVersion: string;
  startedAt: number;
  phase: 'judging' | 'decided' | 'safe';
  ready?: boolean;
  /** The main window closed without ever getting ready: a failure to announce at the quit. */
  failedOnClose?: boolean;
  holdTimer?: NodeJS.Timeout;
  killedTimer?: NodeJS.Timeout;
}

let start: Start = { file: null, appVersion: '0.0.0', startedAt: 0, phase: 'judging' };
let state = freshBootState();
let relaunch = (): void => {};
let announce = (_startedAt: number): void => {};

const log = (message: string) => logger.info(`boot: ${message}`);

/** Begins a start: decides between a normal one and safe mode by how the last ones went. */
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
  const { mode, reason, ...begun } = beginBoot(prev, { appVersion, now, forceSafe });

  start = { file, appVersion, startedAt: now, phase: mode === 'safe' ? 'safe' : 'judging' };
  relaunch = options.relaunch;
  save(begun.state);
  log(`mode=${mode}${reason ? ` reason=${reason}` : ''} failures=${state.failures}`);

  const { pending } = prev;
  return { mode, reason, unfinished: pending?.mode === 'normal' ? pending : null };
}

/** Who hears of a failed start, with the time it began; the last to ask takes the place. */
export function onStartFailed(listener: (startedAt: number) => void): void {
  announce = (startedAt) => {
    try {
      listener(startedAt);
    } catch (error) {
      logger.warn(`boot guard: failed start not recorded: ${(error as Error).message}`);
    }
  };
}

/** The main window's page has come up. The start has succeeded if it stays up for a while. */
export function noteRendererReady(): void {
  if (start.phase !== 'judging') return;
  start.ready = true;
  // The page that was lost has come back.
  clearTimeout(start.killedTimer);
  start.killedTimer = undefined;
  start.holdTimer ??= setTimeout(succeed, SUCCESS_HOLD_MS).unref();
}

function succeed(): void {
  decide();
  save(markSuccess(state));
  log('start succeeded');
}

function decide(): void {
  start.phase = 'decided';
  clearTimers();
}

function clearTimers(): void {
  clearTimeout(start.holdTimer);
  clearTimeout(start.killedTimer);
  start.holdTimer = start.killedTimer = undefined;
}

export function reportStartupFailure(kind: FailureKind, error?: unknown): void {
  if (start.phase !== 'judging') return;
  clearTimers();
  start.ready = false;
  const failed = { appVersion: start.appVersion, now: Date.now() };
  const saved = save(markFailure(state, kind, failed));
  const what = error === undefined ? kind : `${kind}, ${errorName(error)}`;
  log(`start failed (${what}), failures=${state.failures}`);
  if (!start.file) return;

  if (saved) {
    decide();
    announce(start.startedAt);
    relaunch();
  } else if (state.failures >= FAILURE_THRESHOLD) {
    start.phase = 'safe';
    save(markInProcessSafe(state, kind, failed));
    announce(start.startedAt);
  }
}

/** The process behind the main window's page has ended; `reason` is the shell's. */
export function noteRendererGone(reason: string): void {
  if (start.phase !== 'judging' || reason === 'clean-exit') return;
  const fail = () => reportStartupFailure('renderer_gone');
  // A system that shuts down kills pages first, and tells us a moment later.
  if (reason === 'killed') start.killedTimer ??= setTimeout(fail, KILLED_GRACE_MS).unref();
  else fail();
}

export function noteMainWindowClosed(): void {
  if (start.phase === 'judging') start.failedOnClose = endedInFailure('main window closed');
}

export function noteQuitting(): void {
  if (start.phase === 'safe') {
    save(markNeutral(state));
  } else if (start.failedOnClose || (start.phase === 'judging' && endedInFailure('quit'))) {
    start.failedOnClose = false;
    announce(start.startedAt);
  }
}

/** Judges a start that ends before its time; whether that is a failure to announce. */
function endedInFailure(how: string): boolean {
  const now = Date.now();
  const verdict = quitVerdict({ ...start, now });
  if (verdict === 'success') {
    succeed();
    return false;
  }
  decide();
  if (verdict === 'neutral') {
    save(markNeutral(state));
    return false;
  }
  save(markFailure(state, 'renderer_never_ready', { appVersion: start.appVersion, now }));
  log(`${how} before the window came up; counted as a failed start`);
  return start.file !== null;
}

/** The process ends for a reason that says nothing about the program, such as an update. */
export function noteNeutralExit(): void {
  if (start.phase === 'decided') return;
  decide();
  save(markNeutral(state));
}

export function requestNormalStartNext(): void {
  save(requestNormalStart(state));
}

/** The last entry into safe mode, given once. */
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

/** Whether the state is on disk, where the next start finds it. */
function save(next: BootState): boolean {
  state = next;
  if (!start.file) return false;
  try {
    mkdirSync(dirname(start.file), { recursive: true });
    writeFileDurableSync(start.file, `${JSON.stringify(state)}\n`);
    return true;
  } catch (error) {
    logger.warn(`boot guard: could not write state (${codeOf(error) ?? 'error'})`);
    return false;
  }
}
