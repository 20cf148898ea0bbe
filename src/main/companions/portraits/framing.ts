import { clamp } from '#shared/numbers';
import { logger } from '../../service/log';
import { parsePngIhdr } from '../portraitCheck';
import { type Box, estimateCharacterBBox } from './figure';
import { loadSharp } from './sharp';

/** The width of the copy in which the figure is searched. */
const ZOOM_DOWNSCALE_W = 240;
/** The share of the picture's height that the figure fills. */
const ZOOM_TARGET_FILL = 0.75;
const ZOOM_ASPECT_W = 4;
const ZOOM_ASPECT_H = 7;
/** A figure at least this many times as high as wide is standing. Only its upper part is shown. */
const ZOOM_FULLBODY_MIN_HW = 2.4;
const ZOOM_FULLBODY_TORSO_FRAC = 0.55;
const ZOOM_FULLBODY_HEADROOM = 0.08;
const MIN_SIDE = 64;

/** Returns the part of a picture to show as a portrait, or `null` for all of it. */
export function computeCropWindow(
  box: Box,
  imageW: number,
  imageH: number,
  { targetFill = ZOOM_TARGET_FILL, aspectW = ZOOM_ASPECT_W, aspectH = ZOOM_ASPECT_H } = {},
): Box | null {
  if (Math.min(box.width, box.height, imageW, imageH) <= 0) return null;
  const windowFor = (figureHeight: number, topOf: (height: number) => number): Box | null => {
    const height = Math.round(figureHeight / targetFill);
    const width = Math.round((height * aspectW) / aspectH);
    if (height >= imageH || width >= imageW || Math.min(width, height) < 8) return null;
    const within = (at: number, max: number) => clamp(Math.round(at), 0, max);
    return {
      left: within(box.left + box.width / 2 - width / 2, imageW - width),
      top: within(topOf(height), imageH - height),
      width,
      height,
    };
  };
  const whole = windowFor(box.height, (height) => box.top + box.height / 2 - height / 2);
  if (whole || box.height / box.width < ZOOM_FULLBODY_MIN_HW) return whole;
  return windowFor(
    box.height * ZOOM_FULLBODY_TORSO_FRAC,
    (height) => box.top - ZOOM_FULLBODY_HEADROOM * height,
  );
}

/**
 * Crops a picture to the figure in it. Returns it unchanged if the figure isn't found. Never
 * rejects.
 */
export async function zoomToCharacter(bytes: Buffer): Promise<Buffer> {
  const sharp = await loadSharp();
  if (!sharp) return bytes;
  try {
    const { width, height } = parsePngIhdr(bytes);
    if (Math.min(width, height) < MIN_SIDE) return bytes;
    const h = Math.max(16, Math.round((ZOOM_DOWNSCALE_W * height) / width));
    const { data, info } = await sharp(bytes)
      .resize(ZOOM_DOWNSCALE_W, h, { fit: 'fill' })
      .greyscale()
      .raw()
      .toBuffer({ resolveWithObject: true });
    const found = estimateCharacterBBox(data, ZOOM_DOWNSCALE_W, h, info.channels);
    if (!found) return bytes;
    const box: Box = {
      left: Math.round(found.left * width),
      top: Math.round(found.top * height),
      width: Math.round(found.width * width),
      height: Math.round(found.height * height),
    };
    const window = computeCropWindow(box, width, height);
    return window ? await sharp(bytes).extract(window).png().toBuffer() : bytes;
  } catch (error) {
    logger.warn(`zoomToCharacter failed, using uncropped image: ${(error as Error).message}`);
    return bytes;
  }
}
