import { type FaceLayer, type FaceState, layersFor } from '#shared/faces/layers';
import type { FaceBox, FacepackManifest } from '#shared/faces/pack';
import type { FaceImageCache } from './imageCache';
import { type Brush, roundOut, Sheet } from './sheet';

const MAX_BASES = 10;

/** Paints faces from their layers, at the size in which they are shown. */
export class FacePainter {
  /** Scaled base pictures, because scaling takes longest. The last used one is at the end. */
  private readonly bases = new Map<string, HTMLCanvasElement>();
  private scale = 0;

  constructor(
    private readonly pack: FacepackManifest,
    private readonly images: FaceImageCache,
  ) {}

  get whole(): FaceBox {
    return [0, 0, ...this.pack.canvas];
  }

  /**
   * Paints the layers inside `box`, from the base upwards. Returns `false` if the base isn't
   * loaded.
   */
  paint(
    sheet: Sheet,
    state: FaceState,
    scale: number,
    box = this.whole,
    onLayer: (layer: FaceLayer, brush: Brush) => void = () => {},
  ): boolean {
    const [baseLayer, ...patches] = layersFor(this.pack, state);
    const base = baseLayer && this.base(baseLayer.src, scale);
    if (!base) return false;
    const [left, top, ...end] = roundOut(box, scale);
    const brush = sheet.prepare([left, top, ...end], scale);
    brush.save();
    brush.resetTransform();
    brush.drawImage(base, Math.round(-left * scale), Math.round(-top * scale));
    brush.restore();
    onLayer(baseLayer, brush);
    for (const layer of patches) {
      const image = this.images.get(layer.src);
      if (image) brush.drawImage(image, layer.x, layer.y);
      onLayer(layer, brush);
    }
    return true;
  }

  private base(file: string, scale: number): HTMLCanvasElement | undefined {
    if (scale !== this.scale) this.bases.clear();
    this.scale = scale;
    const base = this.bases.get(file) ?? this.scaleBase(file);
    if (!base) return undefined;
    this.bases.delete(file);
    this.bases.set(file, base);
    const [oldest] = this.bases.keys();
    if (this.bases.size > MAX_BASES && oldest) this.bases.delete(oldest);
    return base;
  }

  private scaleBase(file: string): HTMLCanvasElement | undefined {
    const image = this.images.get(file);
    if (!image) return undefined;
    const sheet = new Sheet();
    sheet.prepare(roundOut(this.whole, this.scale), this.scale).drawImage(image, 0, 0);
    return sheet.canvas;
  }
}
