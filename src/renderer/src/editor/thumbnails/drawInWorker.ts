import type { Resolve } from '../../room/draw/files';
import { filesOf, type Sketch } from './sketch';
import type { DrawAnswer, DrawRequest } from './sketch.worker';

/** Keep the worker this long, because it has the pack's pictures decoded for the next panel. */
const IDLE_MS = 60_000;

/** Starts a worker that draws thumbnails, so that the room stays responsive. */
function startDrawingWorker() {
  const worker = new Worker(new URL('./sketch.worker.ts', import.meta.url), { type: 'module' });
  const waiting = new Map<number, (answer: DrawAnswer) => void>();
  worker.onmessage = ({ data }: MessageEvent<DrawAnswer>) => {
    waiting.get(data.id)?.(data);
    waiting.delete(data.id);
  };

  // The page loads the files, because not every shell lets a worker read the packs.
  const copies = new Map<string, Promise<string>>();
  async function copy(url: string) {
    const response = await fetch(url);
    if (!response.ok) throw new Error(`HTTP ${response.status}`);
    return URL.createObjectURL(await response.blob());
  }
  async function copyOf(url: string) {
    const copying = copies.get(url) ?? copy(url);
    copies.set(url, copying);
    return copying.catch(() => {
      copies.delete(url);
      return undefined;
    });
  }

  let count = 0;
  return {
    async draw(sketch: Sketch, resolve: Resolve): Promise<Blob> {
      const files: DrawRequest['files'] = {};
      await Promise.all(
        filesOf(sketch).map(async (file) => {
          const url = await copyOf(resolve(file));
          if (url) files[file] = url;
        }),
      );
      const id = ++count;
      const answer = await new Promise<DrawAnswer>((resolve) => {
        waiting.set(id, resolve);
        worker.postMessage({ id, sketch, files } satisfies DrawRequest);
      });
      if ('error' in answer) throw new Error(answer.error);
      return answer.picture;
    },
    end() {
      worker.terminate();
      for (const url of copies.values()) url.then(URL.revokeObjectURL, () => {});
    },
  };
}

let drawingWorker: ReturnType<typeof startDrawingWorker> | undefined;
let running = 0;
let idleTimer: ReturnType<typeof setTimeout> | undefined;

export async function drawInWorker(sketch: Sketch, resolve: Resolve): Promise<Blob> {
  clearTimeout(idleTimer);
  drawingWorker ??= startDrawingWorker();
  running++;
  try {
    return await drawingWorker.draw(sketch, resolve);
  } finally {
    running--;
    if (running === 0) {
      idleTimer = setTimeout(() => {
        drawingWorker?.end();
        drawingWorker = undefined;
      }, IDLE_MS);
    }
  }
}
