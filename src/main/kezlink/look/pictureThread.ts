import { parentPort, workerData } from 'node:worker_threads';
import { composeRoom } from './compose';

// Runs in a worker thread: see `pictureOf`.
parentPort?.postMessage(await composeRoom(workerData));
