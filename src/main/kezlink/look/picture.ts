import { once } from 'node:events';
import { Worker } from 'node:worker_threads';
import type { RoomContext } from '../rooms/rooms';
import type { PictureRequest, RoomPicture } from './compose';

const MAX_COMPOSING_MS = 15_000;

/** The picture of a room, made beside the main process, which has calls and games to keep up with. */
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
