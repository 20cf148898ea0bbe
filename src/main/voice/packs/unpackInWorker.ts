import { once } from 'node:events';
import { Worker } from 'node:worker_threads';

/** Unpacks beside the main process, which this would hold up for many seconds. Takes the archive. */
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
