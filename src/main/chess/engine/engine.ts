import { once } from 'node:events';
import { Worker } from 'node:worker_threads';
import type { CandidateSet } from 'tbx-1';
import { onProgramEnd } from '../../service/endings';
import { errorName, loggerFor } from '../../service/log';
import { ensureModel } from './model';

/** The thread's first message. */
export interface EngineReady {
  /** Why the thread plays without the move model that it was given. */
  modelProblem?: string;
}

export interface EngineQuery {
  id: number;
  fen: string;
  elo: number;
}

export interface EngineResult {
  id: number;
  set: CandidateSet;
}

const MAX_THINKING_MS = 30_000;

const log = loggerFor('kez/chess');

/** One for all games. */
let thread: Promise<Worker> | undefined;
let asked = 0;

/** Gets ready to think about moves; what fails is tried again when somebody next asks. */
export function openEngine(progress: (pct: number) => void = () => {}): Promise<Worker> {
  thread ??= start(progress).catch((error) => {
    thread = undefined;
    throw error;
  });
  return thread;
}

async function start(progress: (pct: number) => void): Promise<Worker> {
  const model = await ensureModel(progress);
  const worker = new Worker(new URL('./chessThread.js', import.meta.url), { workerData: model });
  const forget = onProgramEnd('servers', 'chess engine', async () => {
    await worker.terminate();
  });
  worker.once('exit', () => {
    forget();
    thread = undefined;
  });
  const [{ modelProblem }] = (await once(worker, 'message')) as [EngineReady];
  if (modelProblem) log.warn(`plays without the move model: ${modelProblem}`);
  else if (model) log.info('plays with the move model');
  // One that fails when nobody waits for it any more must not take the program along.
  worker.on('error', (error) => log.warn(`chess engine failed: ${errorName(error)}`));
  // Nobody waits for its end.
  worker.unref();
  return worker;
}

/** The moves that somebody of this strength considers, the one they like best first. */
export async function candidatesFor(fen: string, elo: number): Promise<CandidateSet> {
  const worker = await openEngine();
  const id = asked++;
  const signal = AbortSignal.timeout(MAX_THINKING_MS);
  return new Promise((resolve, reject) => {
    const settle = (answer: () => void) => {
      worker.off('message', hear).off('exit', lose).off('error', fail);
      signal.removeEventListener('abort', giveUp);
      answer();
    };
    const hear = (result: EngineResult) => result.id === id && settle(() => resolve(result.set));
    const fail = (error: Error) => settle(() => reject(error));
    const lose = () => fail(new Error('the chess engine has ended'));
    const giveUp = () => fail(new Error('the chess engine takes too long'));
    worker.on('message', hear).on('exit', lose).on('error', fail);
    signal.addEventListener('abort', giveUp);
    worker.postMessage({ id, fen, elo } satisfies EngineQuery);
  });
}
