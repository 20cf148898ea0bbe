import { drawSketch, type Sketch } from './sketch';

/** `files` maps the pack's files to their addresses. */
export interface DrawRequest {
  id: number;
  sketch: Sketch;
  files: Record<string, string>;
}
export type DrawAnswer = { id: number } & ({ picture: Blob } | { error: string });

/** Draw several at once, since each waits for its files to be decoded. */
const MAX_CONCURRENT = 4;

const waiting: DrawRequest[] = [];
let running = 0;

/** Returns the next request. Whole rooms take long, so they come last and one at a time. */
function next(): DrawRequest | undefined {
  const quick = waiting.findIndex(({ sketch }) => sketch.kind !== 'room');
  if (quick < 0 && running > 0) return undefined;
  return waiting.splice(Math.max(0, quick), 1)[0];
}

async function draw({ id, sketch, files }: DrawRequest): Promise<DrawAnswer> {
  try {
    return { id, picture: await drawSketch(sketch, (file) => files[file] ?? 'blob:') };
  } catch (error) {
    return { id, error: (error as Error).message };
  }
}

async function work() {
  while (running < MAX_CONCURRENT) {
    const request = next();
    if (!request) return;
    running++;
    draw(request).then((drawn) => {
      running--;
      postMessage(drawn);
      work();
    });
  }
}

addEventListener('message', ({ data }: MessageEvent<DrawRequest>) => {
  waiting.push(data);
  work();
});
