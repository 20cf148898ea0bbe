import type { AvatarManifest, AvatarModelFile } from '#shared/faces/storedAvatar';
import type { Point } from '../idle/gaze';

/** Which part of an avatar shows: how much larger it is, and how far it is moved, in parts of its box. */
export interface Camera {
  zoom: number;
  x: number;
  y: number;
}

/** What a model does in a frame. */
export interface Acting {
  speaking: boolean;
  /** 0 is shut, 1 is open. */
  mouth: number;
  cursor: Point | null;
  camera: Camera | null;
}

/** The avatar that a user brought, in a box of its own. */
export interface Model {
  draw(now: number, dt: number, acting: Acting): void;
  /** Wears the accessories of a manifest. */
  wear?(manifest: AvatarManifest): void;
  /** Shows an expression, or none. */
  express?(name: string | null): void;
  dispose(): void;
}

export interface StoredModel {
  manifest: AvatarManifest;
  files: readonly AvatarModelFile[];
}

const MAX_RATIO = 2;
/** How many pixels an avatar draws for one of the page. */
export const pixelRatio = (): number => Math.min(devicePixelRatio || 1, MAX_RATIO);

/** Where a picture lies that is as large as fits into a box, seen through a camera. */
export function placeIn(
  { width, height }: Record<'width' | 'height', number>,
  box: Record<'width' | 'height', number>,
  camera: Camera | null,
) {
  const { zoom, x, y } = camera ?? { zoom: 1, x: 0, y: 0 };
  return {
    scale: Math.min(box.width / width, box.height / height) * zoom,
    /** The picture's middle. */
    x: box.width * (0.5 + x),
    y: box.height * (0.5 + y),
  };
}
