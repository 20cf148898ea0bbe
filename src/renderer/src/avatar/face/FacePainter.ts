import { type FaceLayer, type FaceState, layersFor } from '#shared/faces/layers';
import type { FaceBox, FacepackManifest } from '#shared/faces/pack';
import type { FaceImageCache } from './imageCache';
import { type Brush, inPixels, Sheet } from './sheet';

const MAX_BASES = 10;

/** Puts faces together of their layers, at the size in which they show. */
export class FacePainter {
  /** The large pictures, scaled: that takes longer than all else. The last used one is at the end. */
  private readonly bases = new Map<string, HTMLCanvasElement>();
  private scale = 0;

  constructor(
    private readonly pack: FacepackManifest,
    private readonly images: FaceImageCache,
  ) {}

  get whole(): FaceBox {
    return [0, 0, ...this.pack.canvas];
  }

  /** Paints what lies in the box, from the base upwards. False where the face has no picture yet. */
  paint(
    sheet: Sheet,
    state: FaceState,
    scale: number,
    box = this.whole,
    onLayer: (layer: FaceLayer, brush: Brush) => void = () => {},
  ): boolean {
    const [lowest, ...patches] = layersFor(this.pack, state);
    const base = lowest && this.base(lowest.src, scale);
    if (!base) return false;
    const [left, top, ...end] = inPixels(box, scale);
    const brush = sheet.begin([left, top, ...end], scale);
    brush.save();
    brush.resetTransform();
    brush.drawImage(base, Math.round(-left * scale), Math.round(-top * scale));
    brush.restore();
    onLayer(lowest, brush);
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
    const base = this.bases.get(file) ?? this.scaled(file);
    if (!base) return undefined;
    this.bases.delete(file);
    this.bases.set(file, base);
    const [oldest] = this.bases.keys();
    if (this.bases.size > MAX_BASES && oldest) this.bases.delete(oldest);
    return base;
  }

  private scaled(file: string): HTMLCanvasElement | undefined {
    const image = this.images.get(file);
    if (!image) return undefined;
    const sheet = new Sheet();
    sheet.begin(inPixels(this.whole, this.scale), this.scale).drawImage(image, 0, 0);
    return sheet.canvas;
  }
}
