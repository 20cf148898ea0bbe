import { once } from 'node:events';
import { Worker } from 'node:worker_threads';
import { errorName, loggerFor } from '../service/log';
import { type Page, pageOf } from './pageText';

const MAX_READING_MS = 20_000;

/** Reads a page in a worker thread, so that calls and games don't stutter. */
export async function readPage(html: string): Promise<Page> {
  const thread = new Worker(new URL('./pageThread.js', import.meta.url), { workerData: html });
  try {
    const [page] = await once(thread, 'message', { signal: AbortSignal.timeout(MAX_READING_MS) });
    return page;
  } catch (error) {
    if (errorName(error) === 'AbortError') throw new Error('timeout');
    // Reading is quick enough for the main process, too.
    loggerFor('kez/web').warn(`a page is read without a thread: ${errorName(error)}`);
    return pageOf(html);
  } finally {
    void thread.terminate();
  }
}
