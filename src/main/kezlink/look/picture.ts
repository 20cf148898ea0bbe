import { once } from 'node:events';
import { Worker } from 'node:worker_threads';
import type { RoomContext } from '../rooms/rooms';
import type { PictureRequest, RoomPicture } from './compose';

const MAX_COMPOSING_MS = 60_000;

/** Draws a room in a worker thread, because the main process also runs calls and games. */
export async function pictureOf({ manifest, state, files }: RoomContext): Promise<RoomPicture> {
  const workerData: PictureRequest = { manifest, state, files, now: new Date() };
  const thread = new Worker(new URL('./pictureThread.js', import.meta.url), { workerData });
  try {
    const signal = AbortSignal.timeout(MAX_COMPOSING_MS);
    const [picture] = await once(thread, 'message', { signal });
    return picture;
  } finally {
    void thread.terminate();
  }
}
