import { drawSketch, type Sketch } from './sketch';

/** `files` has the addresses of the pack's files. */
export interface ToArtist {
  id: number;
  sketch: Sketch;
  files: Record<string, string>;
}
export type FromArtist = { id: number } & ({ picture: Blob } | { error: string });

/** Several at a time, since each waits for its files to be decoded. */
const HANDS = 4;

const waiting: ToArtist[] = [];
let atWork = 0;

/** Whole rooms take long, so they wait until all else is drawn. */
function next(): ToArtist | undefined {
  const quick = waiting.findIndex(({ sketch }) => sketch.kind !== 'room');
  if (quick < 0 && atWork > 0) return undefined;
  return waiting.splice(Math.max(0, quick), 1)[0];
}

async function draw({ id, sketch, files }: ToArtist): Promise<FromArtist> {
  try {
    return { id, picture: await drawSketch(sketch, (file) => files[file] ?? 'blob:') };
  } catch (error) {
    return { id, error: (error as Error).message };
  }
}

async function work() {
  while (atWork < HANDS) {
    const order = next();
    if (!order) return;
    atWork++;
    draw(order).then((drawn) => {
      atWork--;
      postMessage(drawn);
      work();
    });
  }
}

addEventListener('message', ({ data }: MessageEvent<ToArtist>) => {
  waiting.push(data);
  work();
});
