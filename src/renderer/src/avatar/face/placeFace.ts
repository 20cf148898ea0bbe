import type { FaceScene } from './scene';

/** Leaves room for a tilted head. */
const HEADROOM = 0.97;
const MAX_RATIO = 2;

/** The position of the pack's canvas in the view, in pixels. */
export interface Place {
  x: number;
  y: number;
  scale: number;
  width: number;
  height: number;
}

/**
 * Fits the canvas to its host and the face to the canvas. The face is at the lower edge unless a
 * camera moves it.
 */
export function placeFace({ canvas, host, pack, inputs }: FaceScene): Place {
  const pixelRatio = Math.min(devicePixelRatio, MAX_RATIO);
  const width = Math.round(Math.max(1, host.clientWidth) * pixelRatio);
  const height = Math.round(Math.max(1, host.clientHeight) * pixelRatio);
  // Setting the size clears the canvas, so do it only when necessary.
  if (canvas.width !== width) canvas.width = width;
  if (canvas.height !== height) canvas.height = height;

  const [w, h] = pack.canvas;
  const { camera } = inputs();
  const scale = Math.min(width / w, height / h) * (camera?.zoom ?? 1) * HEADROOM;
  const [left, top] = [width - w * scale, height - h * scale];
  return {
    x: left / 2 + (camera?.x ?? 0) * width,
    y: camera ? top / 2 + camera.y * height : top,
    scale,
    width,
    height,
  };
}
