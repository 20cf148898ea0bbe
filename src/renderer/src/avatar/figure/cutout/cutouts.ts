import type { Pixels } from './pixels';
import { vignetteAlpha } from './vignette';

/** A figure without what was behind her. */
export interface Cutout {
  src: string;
  /** Its width for a height of 1. */
  aspect: number;
  /** A plain backdrop was taken away, only head and shoulders were left, or it came cut out. */
  method: 'key' | 'vignette' | 'cloud';
}

const MAX_SIDE = 900;
/** Whatever is fainter doesn't count as part of her. */
const FAINT = 12;

/** Cuts each picture out once for as long as the page is there, and again only after a failure. */
class Cutouts {
  private readonly building = new Map<string, Promise<Cutout | null>>();
  private readonly done = new Map<string, Cutout>();

  peek = (key: string): Cutout | undefined => this.done.get(key);

  load(key: string, build: () => Promise<Cutout | null>): Promise<Cutout | null> {
    const begun = this.building.get(key);
    if (begun) return begun;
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

/** The figure in a portrait; null where the picture can't be shown. */
export const loadCutout = (url: string): Promise<Cutout | null> =>
  portraits.load(url, () => buildCutout(url, false));
export const peekCutout = portraits.peek;

/** A figure that the hosted service has cut out; its SHA-256 stands for it. */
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
  const paper = paperOf(
    Math.max(1, Math.round(naturalWidth * scale)),
    Math.max(1, Math.round(naturalHeight * scale)),
  );
  const { width, height } = paper.canvas;
  paper.imageSmoothingQuality = 'high';
  paper.drawImage(image, 0, 0, width, height);

  const pixels = readPixels(paper);
  if (isCut) return pixels && encode(trimToFigure(paper, pixels), 'cloud');
  if (!pixels) {
    maskWithVignette(paper);
    return encode(paper, 'vignette');
  }
  const { method, picture } = await cutOutAside(pixels);
  paper.putImageData(new ImageData(picture.data, width, height), 0, 0);
  return encode(method === 'key' ? trimToFigure(paper, picture) : paper, method);
}

function paperOf(width: number, height: number): CanvasRenderingContext2D {
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  const paper = canvas.getContext('2d', { willReadFrequently: true });
  if (!paper) throw new Error('no 2d context');
  return paper;
}

/** Null for a picture of another site that doesn't let pages read it. */
function readPixels(paper: CanvasRenderingContext2D): Pixels | null {
  try {
    const { width, height } = paper.canvas;
    const { data } = paper.getImageData(0, 0, width, height);
    return { data: data as Pixels['data'], width, height };
  } catch {
    return null;
  }
}

function cutOutAside(picture: Pixels): Promise<{ method: 'key' | 'vignette'; picture: Pixels }> {
  const worker = new Worker(new URL('./cutOut.worker.ts', import.meta.url), { type: 'module' });
  return new Promise((resolve, reject) => {
    worker.onmessage = ({ data }) => resolve(data);
    worker.onerror = (event) => reject(new Error(event.message));
    worker.postMessage(picture, [picture.data.buffer]);
  }).finally(() => worker.terminate()) as ReturnType<typeof cutOutAside>;
}

function maskWithVignette(paper: CanvasRenderingContext2D): void {
  const { width, height } = paper.canvas;
  const mask = paperOf(width, height);
  const image = mask.createImageData(width, height);
  for (let pixel = 0; pixel < width * height; pixel++) {
    const share = vignetteAlpha(pixel % width, Math.floor(pixel / width), width, height);
    image.data[4 * pixel + 3] = Math.round(255 * share);
  }
  mask.putImageData(image, 0, 0);
  paper.globalCompositeOperation = 'destination-in';
  paper.drawImage(mask.canvas, 0, 0);
  paper.globalCompositeOperation = 'source-over';
}

/** Without the empty space around her, but for a little air. */
function trimToFigure(
  paper: CanvasRenderingContext2D,
  { data, width, height }: Pixels,
): CanvasRenderingContext2D {
  let [left, top, right, bottom] = [width, height, -1, -1];
  for (let pixel = 0; pixel < width * height; pixel++) {
    if ((data[4 * pixel + 3] ?? 0) <= FAINT) continue;
    const [x, y] = [pixel % width, Math.floor(pixel / width)];
    [left, right] = [Math.min(left, x), Math.max(right, x)];
    [top, bottom] = [Math.min(top, y), Math.max(bottom, y)];
  }
  if (right < 0) return paper;
  const air = Math.round(width * 0.01);
  left = Math.max(0, left - air);
  top = Math.max(0, top - air);
  right = Math.min(width - 1, right + air);
  const trimmed = paperOf(right - left + 1, bottom - top + 1);
  trimmed.drawImage(paper.canvas, -left, -top);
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
