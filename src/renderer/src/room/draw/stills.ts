const COVER_AFTER_MS = 2000;

/**
 * Replaces canvases that don't change for a while with still pictures. Without a graphics card, the
 * browser copies every canvas for each frame of the page.
 */
export class Stills {
  private timer: ReturnType<typeof setTimeout> | undefined;
  private stills: HTMLCanvasElement[] = [];

  /**
   * Covers these canvases after a while. Nothing may be drawn on them until `uncover` is called.
   */
  cover(canvases: readonly HTMLCanvasElement[]) {
    this.uncover();
    const timer = setTimeout(async () => {
      const pictures = await Promise.all(canvases.map((canvas) => createImageBitmap(canvas)));
      if (timer === this.timer) this.stills = canvases.map((it, i) => addStill(it, pictures[i]));
    }, COVER_AFTER_MS);
    this.timer = timer;
  }

  /** Shows the canvases again. */
  uncover() {
    clearTimeout(this.timer);
    this.timer = undefined;
    for (const still of this.stills) still.remove();
    this.stills = [];
  }
}

/** Adds a still after a canvas. The stylesheet then hides the canvas. */
function addStill(canvas: HTMLCanvasElement, picture: ImageBitmap | undefined) {
  const still = document.createElement('canvas');
  still.className = canvas.className;
  still.dataset.still = '';
  still.width = canvas.width;
  still.height = canvas.height;
  still.getContext('bitmaprenderer')?.transferFromImageBitmap(picture ?? null);
  canvas.after(still);
  return still;
}
