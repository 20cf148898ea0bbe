import { once } from 'node:events';
import { Worker } from 'node:worker_threads';

/**
 * Unpacks in a worker thread, because it would block the main process for seconds. `archive` can't
 * be used afterwards.
 */
export async function unpackInWorker(
  archive: Uint8Array<ArrayBuffer>,
  folder: string,
): Promise<void> {
  const thread = new Worker(new URL('./unpackThread.js', import.meta.url), {
    workerData: { archive, folder },
    transferList: [archive.buffer],
  });
  const [code] = await once(thread, 'exit');
  if (code !== 0) throw new Error(`unpacking ended with ${code}`);
}
