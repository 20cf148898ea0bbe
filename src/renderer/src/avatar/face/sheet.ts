import type { FaceBox } from '#shared/faces/pack';

export type Brush = CanvasRenderingContext2D;

/** A hidden canvas on which parts of a face are painted. */
export class Sheet {
  readonly canvas = document.createElement('canvas');
  private readonly brush: Brush;

  constructor() {
    // Keep the canvas in main memory: its pixels are read again, also by WebGL.
    const brush = this.canvas.getContext('2d', { willReadFrequently: true });
    if (!brush) throw new Error('2d context unavailable');
    this.brush = brush;
  }

  /**
   * Clears the sheet for a part of the pack's canvas. The returned brush uses the pack's
   * coordinates.
   */
  prepare([x0, y0, x1, y1]: FaceBox, scale = 1): Brush {
    const { canvas, brush } = this;
    const width = Math.max(1, Math.round((x1 - x0) * scale));
    const height = Math.max(1, Math.round((y1 - y0) * scale));
    if (canvas.width !== width) canvas.width = width;
    if (canvas.height !== height) canvas.height = height;
    brush.resetTransform();
    brush.clearRect(0, 0, width, height);
    brush.imageSmoothingQuality = 'high';
    brush.scale(scale, scale);
    brush.translate(-x0, -y0);
    return brush;
  }

  pixels(): Uint8ClampedArray {
    const { width, height } = this.canvas;
    return this.brush.getImageData(0, 0, width, height).data;
  }
}

/** Extends a box to whole pixels at this scale. */
export const roundOut = ([x0, y0, x1, y1]: FaceBox, scale: number): FaceBox => [
  Math.floor(x0 * scale) / scale,
  Math.floor(y0 * scale) / scale,
  Math.ceil(x1 * scale) / scale,
  Math.ceil(y1 * scale) / scale,
];
