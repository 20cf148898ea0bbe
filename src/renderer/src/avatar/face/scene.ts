import type { SpeechSample, VisemeSubstitutions } from '#shared/faces/mouth';
import type { FacepackManifest } from '#shared/faces/pack';
import type { Point } from '../idle/gaze';
import type { Senses } from '../senses';
import type { FaceImageCache } from './imageCache';

/** A value that changes without a render. It is read for each frame. */
export interface Cell<T> {
  current: T;
}

/** Inputs that may change at any time while a face is shown. */
export interface FaceInputs {
  speaking?: boolean | undefined;
  /**
   * `zoom` multiplies the fitted size. `x` and `y` shift the face, in shares of the view's size.
   */
  camera?: { zoom: number; x: number; y: number } | undefined;
  /** The expression to show, and a number that increases to show it again. */
  expression?: string | undefined;
  expressionSeq?: number | undefined;
  /** Keeps the head in one pose. */
  pose?: string | undefined;
  overlays?: boolean | undefined;
  /** Whether the face returns to neutral by itself. */
  decay?: boolean | undefined;
  /** The maximum frame rate. 0 stops the face, and `undefined` uses the display's rate. */
  fps?: number | undefined;
  /** Points to look at, besides the pointer. */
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

/** Everything that is needed to draw a face. */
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
  /** The loudness of the voice, if nothing more is known. */
  level: Cell<number> | undefined;
  /** The voice that moves the mouth, in place of the audible one. */
  bands: Cell<SpeechSample | null> | undefined;
  debug: Cell<FaceReadout | null> | undefined;
}
