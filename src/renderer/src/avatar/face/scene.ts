import type { SpeechSample, VisemeSubstitutions } from '#shared/faces/mouth';
import type { FacepackManifest } from '#shared/faces/pack';
import type { Point } from '../idle/gaze';
import type { Senses } from '../senses';
import type { FaceImageCache } from './imageCache';

/** Something that changes without the view being told; it is read for each frame. */
export interface Cell<T> {
  current: T;
}

/** What may change at any time while a face shows. */
export interface FaceInputs {
  speaking?: boolean | undefined;
  /** The zoom multiplies the size that fits; x and y move the face by shares of the view's size. */
  camera?: { zoom: number; x: number; y: number } | undefined;
  /** A word for the face to make, and a number that goes up when it is to be made again. */
  expression?: string | undefined;
  expressionSeq?: number | undefined;
  /** Holds the head in one pose. */
  pose?: string | undefined;
  overlays?: boolean | undefined;
  /** Whether an expression ends by itself. */
  decay?: boolean | undefined;
  /** 0 stops the face, and no cap draws every frame of the display. */
  fps?: number | undefined;
  /** What there is to look at besides the pointer. */
  interests?: readonly Point[] | undefined;
}

/** One expression in one pose. */
export interface PosedExpression {
  expression: string;
  pose: string;
}

export interface FaceReadout extends PosedExpression {
  eye: string;
  viseme: string;
  fading: boolean;
  speaking: boolean;
  level: number;
}

/** All that it takes to draw a face. */
export interface FaceScene {
  canvas: HTMLCanvasElement;
  /** The box that the canvas fills. */
  host: HTMLElement;
  pack: FacepackManifest;
  images: FaceImageCache;
  start: PosedExpression;
  substitutions: VisemeSubstitutions | undefined;
  inputs: () => FaceInputs;
  senses: Senses;
  /** How loud she speaks, where no more is known. */
  level: Cell<number> | undefined;
  /** A voice in place of the one that is heard. */
  bands: Cell<SpeechSample | null> | undefined;
  debug: Cell<FaceReadout | null> | undefined;
}
