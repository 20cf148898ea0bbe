const REST_MS = 2000;

/**
 * Puts finished pictures in the place of canvases on which nothing is drawn for a while. Without a
 * graphics card, each frame of the page copies every canvas as a whole, even if only she moves.
 */
export class Stills {
  private timer: ReturnType<typeof setTimeout> | undefined;
  private shown: HTMLCanvasElement[] = [];

  /** Nothing will be drawn on these until `lift` is called. */
  rest(canvases: readonly HTMLCanvasElement[]) {
    this.lift();
    const timer = setTimeout(async () => {
      const pictures = await Promise.all(canvases.map((canvas) => createImageBitmap(canvas)));
      if (timer === this.timer) this.shown = canvases.map((it, i) => cover(it, pictures[i]));
    }, REST_MS);
    this.timer = timer;
  }

  /** Shows the canvases themselves again. */
  lift() {
    clearTimeout(this.timer);
    this.timer = undefined;
    for (const still of this.shown) still.remove();
    this.shown = [];
  }
}

/** The style of the room hides a canvas that is followed by a still. */
function cover(canvas: HTMLCanvasElement, picture: ImageBitmap | undefined) {
  const still = document.createElement('canvas');
  still.className = canvas.className;
  still.dataset.still = '';
  still.width = canvas.width;
  still.height = canvas.height;
  still.getContext('bitmaprenderer')?.transferFromImageBitmap(picture ?? null);
  canvas.after(still);
  return still;
}
