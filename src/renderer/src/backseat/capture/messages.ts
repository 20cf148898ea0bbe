import type { Grid } from './grid';
import type { Thumbnail } from './thumbnail';

/** What the page tells the thread that looks at the frames. */
export type ToEyes =
  | { type: 'look'; frames: ReadableStream<VideoFrame>; sound?: ReadableStream<AudioData> }
  | { type: 'grid' | 'clip'; id: number };

export interface Answers {
  grid: Grid | null;
  clip: Blob | null;
}

/** How the thread keeps up, and what it makes of the picture. */
export interface EyeStats {
  fps: number;
  /** Pictures that showed something new. */
  drawn: number;
  colorDelta: number | null;
  colorThr: number;
}

export type FromEyes =
  | { type: 'thumb'; at: number; thumb: Thumbnail }
  | { type: 'scene'; colorDelta: number }
  | { type: 'pace'; isMoving: boolean }
  | ({ type: 'stats' } & EyeStats)
  | { type: 'answer'; id: number; answer: Answers[keyof Answers] };
