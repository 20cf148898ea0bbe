import { workerData } from 'node:worker_threads';
import { unpack } from './unpack';

// Runs in a worker thread: see `unpackInWorker`.
await unpack(workerData.archive, workerData.folder);
