import type { NativeImage, Size } from 'electron';
import type { Composite } from 'x11';
import { fromPixels, nativeImage } from '../nativeImage';
import { promiseOf, property, server } from './server';

const PIXMAP = 2;
const ALL_PLANES = 0xffffffff;

/** Returns a picture of a window or of the whole display, scaled down to `maxSize`. */
export async function pictureOf(window: number | 'display', maxSize: Size): Promise<NativeImage> {
  if (maxSize.width < 1 || maxSize.height < 1) return nativeImage.createEmpty();
  const { client, root } = await server();
  try {
    const drawable = window === 'display' ? root : await contentOf(window);
    const { width, height } = await promiseOf(client.GetGeometry.bind(client), drawable);
    const ask = client.GetImage.bind(client);
    const { data } = await promiseOf(ask, PIXMAP, drawable, 0, 0, width, height, ALL_PLANES);
    if (drawable !== root) client.FreePixmap(drawable);
    return await fromPixels(reduce({ data, width, height }, maxSize), true);
  } catch {
    return nativeImage.createEmpty(); // it has closed
  }
}

/** Returns the content of a window, even if others cover it. */
async function contentOf(window: number): Promise<number> {
  const { client } = await server();
  const composite = await promiseOf<[], Composite>((answer) => client.require('composite', answer));
  composite.RedirectWindow(window, composite.Redirect.Automatic);
  const pixmap = client.AllocID();
  composite.NameWindowPixmap(window, pixmap);
  return pixmap;
}

/** Returns the icon of a window. */
export async function iconOf(window: number): Promise<NativeImage> {
  const icon = await property(window, '_NET_WM_ICON').catch(() => undefined);
  if (!icon) return nativeImage.createEmpty();
  const { data } = icon;
  const [width, height] = [data.readUInt32LE(0), data.readUInt32LE(4)];
  return fromPixels({ data: data.subarray(8, 8 + width * height * 4), width, height });
}

interface Pixels extends Size {
  /** Blue, green, red and opacity, one byte each. */
  data: Buffer;
}

/** Scales a picture down to fit. Each new pixel is the average of those that it replaces. */
function reduce({ data, width, height }: Pixels, maxSize: Size): Pixels {
  const step = Math.max(1, width / maxSize.width, height / maxSize.height);
  const size = { width: Math.floor(width / step), height: Math.floor(height / step) };
  const small = Buffer.alloc(size.width * size.height * 4);
  for (let at = 0; at < small.length; at++) {
    const [column, row] = [(at >> 2) % size.width, Math.floor((at >> 2) / size.width)];
    const right = Math.min(width, Math.ceil((column + 1) * step));
    const bottom = Math.min(height, Math.ceil((row + 1) * step));
    let [sum, count] = [0, 0];
    for (let y = Math.floor(row * step); y < bottom; y++) {
      for (let x = Math.floor(column * step); x < right; x++, count++) {
        sum += data[(y * width + x) * 4 + (at & 3)] ?? 0;
      }
    }
    small[at] = sum / count;
  }
  return { data: small, ...size };
}
