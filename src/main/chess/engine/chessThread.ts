import { parentPort, workerData } from 'node:worker_threads';
import { CharacterChessEngine } from 'tbx-1';
import type { EngineQuery, EngineReady, EngineResult } from './engine';

// This is a worker thread, because a hard position takes a second.
const engine = await CharacterChessEngine.create({ maiaModelPath: workerData });
parentPort?.on('message', async ({ id, fen, elo }: EngineQuery) => {
  const result: EngineResult = { id, set: await engine.candidateSet(fen, { elo }) };
  parentPort?.postMessage(result);
});
const { modelProblem } = engine;
parentPort?.postMessage({ modelProblem } satisfies EngineReady);
