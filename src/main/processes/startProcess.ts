import type { ChildProcess } from 'node:child_process';
import type { UtilityProcess } from 'electron';
import { CodedError } from '#shared/codedError';
import { type EndReason, onProfileEnd, type Stage } from '../service/endings';
import { logger } from '../service/log';
import { settlesWithin } from '../service/settlesWithin';
import { keepEnd } from './keepEnd';
import { killPid } from './killPid';

/** The longest time that a quit waits for a process to end by itself. */
const QUIT_GRACE_MS = 2000;
const KILL_MS = 1000;

/** The shell reports the end of a process within this time, if at all. */
const REPORT_MS = 1000;

const endedByUs = new Set<string>();
/** Whether we ended the process of this name ourselves. The shell may report that as a crash. */
export const wasEndedByUs = (name = ''): boolean => endedByUs.delete(name);

interface Options<Hello, Child> {
  /** The name in the log, and in the shell's reports for its own processes. */
  name: string;
  /** Starts the process, and calls `hello` with its first message. */
  start: (hello: (word: Hello) => void) => Child;
  /** The process is killed if its first message doesn't come within this time. */
  ms: number;
  /** Asks the process to end. By default, closes its input. */
  askToEnd?: (child: Child) => void;
  /** How long the process may take to end before it is killed. */
  graceMs?: number;
  /** The stage of a quit in which the process ends. */
  stage?: Stage;
}

interface Exit {
  code: number | null;
  /** "error" if the process never started. */
  signal: string | null;
}

export interface Helper<Hello, Child> {
  child: Child;
  /**
   * The first message. Rejects with HELPER_LATE if it is late, and with HELPER_EXITED if the
   * process ends first.
   */
  hello: Promise<Hello>;
  exited: Promise<Exit>;
  /** Returns the end of its error output. */
  lastErrors: () => string;
  stop: (graceMs?: number) => Promise<void>;
  kill: () => void;
}

/** Starts a helper process, and ends it with the profile or the program at the latest. */
export function startProcess<Hello, Child extends ChildProcess | UtilityProcess>({
  name,
  start,
  ms,
  askToEnd = closeInput,
  graceMs = 500,
  stage,
}: Options<Hello, Child>): Helper<Hello, Child> {
  let resolveHello = (_word: Hello): void => {};
  const firstHello = new Promise<Hello>((resolve) => {
    resolveHello = resolve;
  });
  const child = start(resolveHello);
  const lastErrors = keepEnd(child.stderr);
  const exited = exitOf(child, name);
  let running = true;

  const kill = () => {
    if (!running || child.pid === undefined) return;
    if (isShellProcess(child)) endedByUs.add(name);
    void killPid(child.pid);
  };

  let stopping: Promise<void> | undefined;
  const stop = (grace = graceMs) => {
    stopping ??= end(grace);
    return stopping;
  };

  const end = async (grace: number) => {
    if (!running) return;
    if (isShellProcess(child)) endedByUs.add(name);
    try {
      askToEnd(child);
    } catch (error) {
      logger.warn(`${name} can't be asked to end: ${(error as Error).message}`);
    }
    if (await settlesWithin(exited, grace)) return;
    logger.warn(`${name} still running after ${grace}ms, killing it`);
    kill();
    await settlesWithin(exited, KILL_MS);
  };

  const firstMessage = async () => {
    const ended = exited.then(({ code, signal }) => {
      throw new CodedError('HELPER_EXITED', `${name} ended early (${code ?? signal})`);
    });
    const word = Promise.race([firstHello, ended]);
    if (await settlesWithin(word, ms)) return word;
    kill();
    throw new CodedError('HELPER_LATE', `${name} has not come up after ${ms}ms`);
  };
  const hello = firstMessage();
  // Avoid an unhandled rejection if the caller ignores `hello`.
  hello.catch(() => {});

  const stopFor = (reason: EndReason) =>
    stop(reason === 'app_quit' ? Math.min(graceMs, QUIT_GRACE_MS) : graceMs);
  const unregister = onProfileEnd(name, stopFor, stage);
  void exited.then(() => {
    running = false;
    unregister();
    // Forget the name after a while, so that a later process's crash is still reported.
    setTimeout(() => endedByUs.delete(name), REPORT_MS).unref();
  });
  return { child, hello, exited, lastErrors, stop, kill };
}

const isShellProcess = (child: ChildProcess | UtilityProcess): child is UtilityProcess =>
  !('stdin' in child);

const inputOf = (child: ChildProcess | UtilityProcess) =>
  isShellProcess(child) ? null : child.stdin;

const closeInput = (child: ChildProcess | UtilityProcess) => void inputOf(child)?.end();

function exitOf(child: ChildProcess | UtilityProcess, name: string): Promise<Exit> {
  // Ignore errors from writing to a process that has just ended.
  inputOf(child)?.on('error', () => {});
  // Both kinds emit `exit` and `error` alike, but TypeScript can't unite their types.
  const process = child as ChildProcess;
  return new Promise((resolve) => {
    process.once('exit', (code, signal = null) => resolve({ code, signal }));
    process.on('error', (error: Error | string) => {
      logger.warn(`${name}: ${error instanceof Error ? error.message : error}`);
      if (process.pid === undefined) resolve({ code: null, signal: 'error' });
    });
  });
}
