import type { Grid } from './grid';
import type { Thumbnail } from './thumbnail';

/** Messages to the worker that analyses the frames. */
export type ToEyes =
  | { type: 'look'; frames: ReadableStream<VideoFrame>; sound?: ReadableStream<AudioData> }
  | { type: 'grid' | 'clip'; id: number };

export interface Answers {
  grid: Grid | null;
  clip: Blob | null;
}

/** Statistics of the worker. */
export interface EyeStats {
  fps: number;
  /** Frames that differed from the one before. */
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
