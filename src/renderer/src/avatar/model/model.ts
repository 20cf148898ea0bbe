import type { AvatarManifest, AvatarModelFile } from '#shared/faces/storedAvatar';
import type { Point } from '../idle/gaze';

/** The visible part of an avatar: its zoom, and its shift in shares of the box. */
export interface Camera {
  zoom: number;
  x: number;
  y: number;
}

/** The state of a model in one frame. */
export interface Acting {
  speaking: boolean;
  /** From 0 (shut) to 1 (open). */
  mouth: number;
  cursor: Point | null;
  camera: Camera | null;
}

/** An imported avatar that draws itself into its box. */
export interface Model {
  draw(now: number, dt: number, acting: Acting): void;
  /** Applies the accessories of a manifest. */
  wear?(manifest: AvatarManifest): void;
  /** Shows an expression. `null` ends it. */
  express?(name: string | null): void;
  dispose(): void;
}

export interface StoredModel {
  manifest: AvatarManifest;
  files: readonly AvatarModelFile[];
}

const MAX_RATIO = 2;
/** Returns how many pixels to draw for each CSS pixel. */
export const pixelRatio = (): number => Math.min(devicePixelRatio || 1, MAX_RATIO);

/** Fits a picture into a box, and returns its position and scale as seen by the camera. */
export function placeIn(
  { width, height }: Record<'width' | 'height', number>,
  box: Record<'width' | 'height', number>,
  camera: Camera | null,
) {
  const { zoom, x, y } = camera ?? { zoom: 1, x: 0, y: 0 };
  return {
    scale: Math.min(box.width / width, box.height / height) * zoom,
    /** The centre of the picture. */
    x: box.width * (0.5 + x),
    y: box.height * (0.5 + y),
  };
}
