import type { Answers, EyeStats, FromEyes, ToEyes } from './messages';
import { setPace } from './stream';
import type { Thumbnail } from './thumbnail';

/** How long to wait for an answer. A clip may take longer, because nothing else waits for it. */
const TIMEOUT_MS = { grid: 4000, clip: 60_000 };

interface Callbacks {
  onThumb: (at: number, thumb: Thumbnail) => void;
  /** Called when the picture has suddenly changed. */
  onScene: (colorDelta: number) => void;
  onStats: (stats: EyeStats) => void;
}

export interface Eyes {
  /** Resolves to `null` if there are no recent frames or the worker doesn't answer. */
  ask<Type extends keyof Answers>(type: Type): Promise<Answers[Type]>;
  close(): void;
}

/** Analyses every frame of a stream in a worker. */
export function openEyes(stream: MediaStream, { onThumb, onScene, onStats }: Callbacks): Eyes {
  const [picture] = stream.getVideoTracks();
  const [voice] = stream.getAudioTracks();
  const worker = new Worker(new URL('./eyes.worker.ts', import.meta.url), { type: 'module' });
  const pending = new Map<number, (answer: Answers[keyof Answers]) => void>();
  let isClosed = false;
  let count = 0;
  worker.onmessage = ({ data }: MessageEvent<FromEyes>) => {
    if (data.type === 'thumb') onThumb(data.at, data.thumb);
    if (data.type === 'scene') onScene(data.colorDelta);
    if (data.type === 'pace' && picture) setPace(picture, data.isMoving);
    if (data.type === 'stats') onStats(data);
    if (data.type === 'answer') pending.get(data.id)?.(data.answer);
  };
  const post = (message: ToEyes, transfer: Transferable[] = []) =>
    worker.postMessage(message, transfer);

  const frames = picture && new MediaStreamTrackProcessor({ track: picture }).readable;
  const sound = voice && new MediaStreamTrackProcessor({ track: voice }).readable;
  if (frames) post({ type: 'look', frames, sound }, sound ? [frames, sound] : [frames]);

  const ask = <Type extends keyof Answers>(type: Type) =>
    new Promise<Answers[Type] | null>((resolve) => {
      if (isClosed) return resolve(null);
      const id = ++count;
      const settle = (answer: Answers[keyof Answers]) => {
        clearTimeout(timeout);
        pending.delete(id);
        resolve(answer as Answers[Type]);
      };
      const timeout = setTimeout(settle, TIMEOUT_MS[type], null);
      pending.set(id, settle);
      post({ type, id });
    });

  return {
    ask,
    close() {
      isClosed = true;
      worker.terminate();
      for (const settle of pending.values()) settle(null);
    },
  };
}
