import { parentPort, workerData } from 'node:worker_threads';
import { pageOf } from './pageText';

// The entry of a thread of its own: see `readPage`.
parentPort?.postMessage(pageOf(workerData));
