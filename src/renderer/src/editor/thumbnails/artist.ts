import type { Resolve } from '../../room/draw/files';
import { filesOf, type Sketch } from './sketch';
import type { FromArtist, ToArtist } from './sketch.worker';

/** Whoever opens another panel soon finds the pack's pictures decoded. */
const REST_AFTER_MS = 60_000;

/** Draws in a thread of its own, for a room that is being changed must not wait. */
function startArtist() {
  const worker = new Worker(new URL('./sketch.worker.ts', import.meta.url), { type: 'module' });
  const waiting = new Map<number, (answer: FromArtist) => void>();
  worker.onmessage = ({ data }: MessageEvent<FromArtist>) => {
    waiting.get(data.id)?.(data);
    waiting.delete(data.id);
  };

  // The page reads the files: a thread doesn't reach the packs in every shell.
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
      const files: ToArtist['files'] = {};
      await Promise.all(
        filesOf(sketch).map(async (file) => {
          const url = await copyOf(resolve(file));
          if (url) files[file] = url;
        }),
      );
      const id = ++count;
      const answer = await new Promise<FromArtist>((resolve) => {
        waiting.set(id, resolve);
        worker.postMessage({ id, sketch, files } satisfies ToArtist);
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

let artist: ReturnType<typeof startArtist> | undefined;
let atWork = 0;
let rest: ReturnType<typeof setTimeout> | undefined;

export async function drawAside(sketch: Sketch, resolve: Resolve): Promise<Blob> {
  clearTimeout(rest);
  artist ??= startArtist();
  atWork++;
  try {
    return await artist.draw(sketch, resolve);
  } finally {
    atWork--;
    if (atWork === 0) {
      rest = setTimeout(() => {
        artist?.end();
        artist = undefined;
      }, REST_AFTER_MS);
    }
  }
}
