import { once } from 'node:events';
import { Worker } from 'node:worker_threads';
import type { CandidateSet } from 'tbx-1';
import { onProgramEnd } from '../../service/endings';
import { errorName, loggerFor } from '../../service/log';
import { ensureModel } from './model';

export interface EngineReady {
  /** Why the move model couldn't be loaded. The engine then plays without it. */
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

/** One worker thread serves all games. */
let thread: Promise<Worker> | undefined;
let queryCount = 0;

/** Starts the engine, or returns the running one. After a failure, the next call tries again. */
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
  const removeEndHandler = onProgramEnd('servers', 'chess engine', async () => {
    await worker.terminate();
  });
  worker.once('exit', () => {
    removeEndHandler();
    thread = undefined;
  });
  const [{ modelProblem }] = (await once(worker, 'message')) as [EngineReady];
  if (modelProblem) log.warn(`plays without the move model: ${modelProblem}`);
  else if (model) log.info('plays with the move model');
  // Without a listener, an error of the idle thread would end the program.
  worker.on('error', (error) => log.warn(`chess engine failed: ${errorName(error)}`));
  // Don't let the thread keep the process alive.
  worker.unref();
  return worker;
}

/** Returns the moves that a player of this strength considers, the favourite first. */
export async function candidatesFor(fen: string, elo: number): Promise<CandidateSet> {
  const worker = await openEngine();
  const id = queryCount++;
  const signal = AbortSignal.timeout(MAX_THINKING_MS);
  return new Promise((resolve, reject) => {
    const settle = (finish: () => void) => {
      worker.off('message', onMessage).off('exit', onExit).off('error', onError);
      signal.removeEventListener('abort', onTimeout);
      finish();
    };
    const onMessage = (result: EngineResult) =>
      result.id === id && settle(() => resolve(result.set));
    const onError = (error: Error) => settle(() => reject(error));
    const onExit = () => onError(new Error('the chess engine has ended'));
    const onTimeout = () => onError(new Error('the chess engine takes too long'));
    worker.on('message', onMessage).on('exit', onExit).on('error', onError);
    signal.addEventListener('abort', onTimeout);
    worker.postMessage({ id, fen, elo } satisfies EngineQuery);
  });
}
