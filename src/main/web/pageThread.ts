import { parentPort, workerData } from 'node:worker_threads';
import { pageOf } from './pageText';

// The worker thread that `readPage` starts.
parentPort?.postMessage(pageOf(workerData));
