import type { Pixels } from './pixels';
import { vignetteAlpha } from './vignette';

/** A companion's picture without its background. */
export interface Cutout {
  src: string;
  /** The width for a height of 1. */
  aspect: number;
  /**
   * "key" removed a plain background, "vignette" kept head and shoulders, and "cloud" arrived
   * without a background.
   */
  method: 'key' | 'vignette' | 'cloud';
}

const MAX_SIDE = 900;
/** Fainter pixels don't count as part of the companion. */
const FAINT = 12;

/** Cuts out each picture once per page. Only failures are tried again. */
class Cutouts {
  private readonly building = new Map<string, Promise<Cutout | null>>();
  private readonly done = new Map<string, Cutout>();

  peek = (key: string): Cutout | undefined => this.done.get(key);

  load(key: string, build: () => Promise<Cutout | null>): Promise<Cutout | null> {
    const pending = this.building.get(key);
    if (pending) return pending;
    const cutout = build()
      .catch(() => null)
      .then((made) => {
        if (made) this.done.set(key, made);
        else this.building.delete(key);
        return made;
      });
    this.building.set(key, cutout);
    return cutout;
  }
}

const portraits = new Cutouts();
const hosted = new Cutouts();

/** Returns the figure in a portrait; `null` if the picture can't be shown. */
export const loadCutout = (url: string): Promise<Cutout | null> =>
  portraits.load(url, () => buildCutout(url, false));
export const peekCutout = portraits.peek;

/** Returns a figure that the hosted service has cut out, identified by its SHA-256. */
export const loadServerCutout = (sha256: string, png: Uint8Array): Promise<Cutout | null> =>
  hosted.load(sha256, async () => {
    const url = URL.createObjectURL(
      new Blob([png as Uint8Array<ArrayBuffer>], { type: 'image/png' }),
    );
    try {
      return await buildCutout(url, true);
    } finally {
      URL.revokeObjectURL(url);
    }
  });
export const peekServerCutout = hosted.peek;

async function buildCutout(url: string, isCut: boolean): Promise<Cutout | null> {
  const image = new Image();
  image.crossOrigin = 'anonymous';
  image.decoding = 'async';
  image.src = url;
  await image.decode();
  const { naturalWidth, naturalHeight } = image;
  const scale = Math.min(1, MAX_SIDE / Math.max(naturalWidth, naturalHeight));
  const context = createContext(
    Math.max(1, Math.round(naturalWidth * scale)),
    Math.max(1, Math.round(naturalHeight * scale)),
  );
  const { width, height } = context.canvas;
  context.imageSmoothingQuality = 'high';
  context.drawImage(image, 0, 0, width, height);

  const pixels = readPixels(context);
  if (isCut) return pixels && encode(trimToFigure(context, pixels), 'cloud');
  if (!pixels) {
    maskWithVignette(context);
    return encode(context, 'vignette');
  }
  const { method, picture } = await cutOutInWorker(pixels);
  context.putImageData(new ImageData(picture.data, width, height), 0, 0);
  return encode(method === 'key' ? trimToFigure(context, picture) : context, method);
}

function createContext(width: number, height: number): CanvasRenderingContext2D {
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  const context = canvas.getContext('2d', { willReadFrequently: true });
  if (!context) throw new Error('no 2d context');
  return context;
}

/** Returns `null` for a picture from another site that pages may not read. */
function readPixels(context: CanvasRenderingContext2D): Pixels | null {
  try {
    const { width, height } = context.canvas;
    const { data } = context.getImageData(0, 0, width, height);
    return { data: data as Pixels['data'], width, height };
  } catch {
    return null;
  }
}

function cutOutInWorker(picture: Pixels): Promise<{ method: 'key' | 'vignette'; picture: Pixels }> {
  const worker = new Worker(new URL('./cutOut.worker.ts', import.meta.url), { type: 'module' });
  return new Promise((resolve, reject) => {
    worker.onmessage = ({ data }) => resolve(data);
    worker.onerror = (event) => reject(new Error(event.message));
    worker.postMessage(picture, [picture.data.buffer]);
  }).finally(() => worker.terminate()) as ReturnType<typeof cutOutInWorker>;
}

function maskWithVignette(context: CanvasRenderingContext2D): void {
  const { width, height } = context.canvas;
  const mask = createContext(width, height);
  const image = mask.createImageData(width, height);
  for (let pixel = 0; pixel < width * height; pixel++) {
    const share = vignetteAlpha(pixel % width, Math.floor(pixel / width), width, height);
    image.data[4 * pixel + 3] = Math.round(255 * share);
  }
  mask.putImageData(image, 0, 0);
  context.globalCompositeOperation = 'destination-in';
  context.drawImage(mask.canvas, 0, 0);
  context.globalCompositeOperation = 'source-over';
}

/** Crops the picture to the companion, with a small margin. */
function trimToFigure(
  context: CanvasRenderingContext2D,
  { data, width, height }: Pixels,
): CanvasRenderingContext2D {
  let [left, top, right, bottom] = [width, height, -1, -1];
  for (let pixel = 0; pixel < width * height; pixel++) {
    if ((data[4 * pixel + 3] ?? 0) <= FAINT) continue;
    const [x, y] = [pixel % width, Math.floor(pixel / width)];
    [left, right] = [Math.min(left, x), Math.max(right, x)];
    [top, bottom] = [Math.min(top, y), Math.max(bottom, y)];
  }
  if (right < 0) return context;
  const margin = Math.round(width * 0.01);
  left = Math.max(0, left - margin);
  top = Math.max(0, top - margin);
  right = Math.min(width - 1, right + margin);
  const trimmed = createContext(right - left + 1, bottom - top + 1);
  trimmed.drawImage(context.canvas, -left, -top);
  return trimmed;
}

async function encode(
  { canvas }: CanvasRenderingContext2D,
  method: Cutout['method'],
): Promise<Cutout | null> {
  const png = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/png'));
  if (!png) return null;
  return { src: URL.createObjectURL(png), aspect: canvas.width / canvas.height, method };
}
