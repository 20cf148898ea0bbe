import { parentPort, workerData } from 'node:worker_threads';
import { composeRoom } from './compose';

// The entry of a thread of its own: see `pictureOf`.
parentPort?.postMessage(await composeRoom(workerData));
