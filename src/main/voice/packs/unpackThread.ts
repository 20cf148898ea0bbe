import { workerData } from 'node:worker_threads';
import { unpack } from './unpack';

// The entry of a thread of its own: see `unpackInWorker`.
await unpack(workerData.archive, workerData.folder);
