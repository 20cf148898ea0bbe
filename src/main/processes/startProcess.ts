import type { ChildProcess } from 'node:child_process';
import type { UtilityProcess } from 'electron';
import { CodedError } from '#shared/codedError';
import { type EndReason, onProfileEnd, type Stage } from '../service/endings';
import { logger } from '../service/log';
import { settlesWithin } from '../service/settlesWithin';
import { keepEnd } from './keepEnd';
import { killPid } from './killPid';

/** A quit waits so long at most for a process that was asked to end. */
const QUIT_GRACE_MS = 2000;
const KILL_MS = 1000;

/** By then the shell has told that a process ended, if it does. */
const NEWS_MS = 1000;

const toldToEnd = new Set<string>();
/** Whether a process of this name has only done what it was told; the shell may tell of it as of a crash. */
export const wasToldToEnd = (name = ''): boolean => toldToEnd.delete(name);

interface Options<Hello, Child> {
  /** What the log calls it, and the shell too if it is one of its own. */
  name: string;
  /** Starts it, and calls `hello` with its first word, whichever way that comes. */
  start: (hello: (word: Hello) => void) => Child;
  /** After so long without a word it is killed. */
  ms: number;
  /** Asks it to end; by default its input closes. */
  askToEnd?: (child: Child) => void;
  /** How long it may take to end before it is killed. */
  graceMs?: number;
  /** When a quit ends it. */
  stage?: Stage;
}

interface Exit {
  code: number | null;
  /** "error" for one that never ran. */
  signal: string | null;
}

export interface Helper<Hello, Child> {
  child: Child;
  /** Its first word; rejects with HELPER_LATE, or HELPER_EXITED when it ends without one. */
  hello: Promise<Hello>;
  exited: Promise<Exit>;
  /** The last of what it wrote to its error output. */
  lastErrors: () => string;
  stop: (graceMs?: number) => Promise<void>;
  kill: () => void;
}

/** Runs a helper process, which ends with the profile or the program at the latest. */
export function startProcess<Hello, Child extends ChildProcess | UtilityProcess>({
  name,
  start,
  ms,
  askToEnd = closeInput,
  graceMs = 500,
  stage,
}: Options<Hello, Child>): Helper<Hello, Child> {
  let greet = (_word: Hello): void => {};
  const greeted = new Promise<Hello>((resolve) => {
    greet = resolve;
  });
  const child = start(greet);
  const lastErrors = keepEnd(child.stderr);
  const exited = exitOf(child, name);
  let running = true;

  const kill = () => {
    if (!running || child.pid === undefined) return;
    if (isOfShell(child)) toldToEnd.add(name);
    void killPid(child.pid);
  };

  let stopping: Promise<void> | undefined;
  const stop = (grace = graceMs) => {
    stopping ??= end(grace);
    return stopping;
  };

  const end = async (grace: number) => {
    if (!running) return;
    if (isOfShell(child)) toldToEnd.add(name);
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

  const firstWord = async () => {
    const ended = exited.then(({ code, signal }) => {
      throw new CodedError('HELPER_EXITED', `${name} ended early (${code ?? signal})`);
    });
    const word = Promise.race([greeted, ended]);
    if (await settlesWithin(word, ms)) return word;
    kill();
    throw new CodedError('HELPER_LATE', `${name} has not come up after ${ms}ms`);
  };
  const hello = firstWord();
  hello.catch(() => {}); // for whoever only wants it running

  const stopFor = (reason: EndReason) =>
    stop(reason === 'app_quit' ? Math.min(graceMs, QUIT_GRACE_MS) : graceMs);
  const leave = onProfileEnd(name, stopFor, stage);
  void exited.then(() => {
    running = false;
    leave();
    // The next one may really crash.
    setTimeout(() => toldToEnd.delete(name), NEWS_MS).unref();
  });
  return { child, hello, exited, lastErrors, stop, kill };
}

const isOfShell = (child: ChildProcess | UtilityProcess): child is UtilityProcess =>
  !('stdin' in child);

const inputOf = (child: ChildProcess | UtilityProcess) => (isOfShell(child) ? null : child.stdin);

const closeInput = (child: ChildProcess | UtilityProcess) => void inputOf(child)?.end();

function exitOf(child: ChildProcess | UtilityProcess, name: string): Promise<Exit> {
  // Writing to one that has just ended is no failure of ours.
  inputOf(child)?.on('error', () => {});
  // Both kinds tell of the rest in the same way, but their types don't fit together.
  const process = child as ChildProcess;
  return new Promise((resolve) => {
    process.once('exit', (code, signal = null) => resolve({ code, signal }));
    process.on('error', (error: Error | string) => {
      logger.warn(`${name}: ${error instanceof Error ? error.message : error}`);
      if (process.pid === undefined) resolve({ code: null, signal: 'error' });
    });
  });
}
