import { parentPort, workerData } from 'node:worker_threads';
import { characterToSkin } from 'mosaicer';

// The entry of a thread of its own: see `makeSkin`.
const { picture, source } = workerData;
parentPort?.postMessage(await characterToSkin(picture, source));
