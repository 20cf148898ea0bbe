import sharp, { type Blend, type OverlayOptions, type Sharp } from 'sharp';
import { hexToRgb, type Rgb } from '#shared/rooms/colour';
import { coverCrop } from '#shared/rooms/drawing/coverCrop';
import { cycleColour } from '#shared/rooms/drawing/cycleColour';
import {
  type DrawnLayer,
  type ItemLayer,
  itemRect,
  type PlanGlow,
  roomDrawPlan,
} from '#shared/rooms/drawing/plan';
import { baseSpan, contactShadow, sinkLook, sunkRect } from '#shared/rooms/drawing/sunkItem';
import type { Box, PatternQuad, Polygon, RoomManifest } from '#shared/rooms/manifest';
import { codeTile, type GreyTile, greyTileFromRgba, mipTile } from '#shared/rooms/patterns/tiles';
import { warpPatternGrey } from '#shared/rooms/patterns/warp';
import type { ResolvedPattern } from '#shared/rooms/resolve';
import type { RoomState } from '#shared/rooms/state';
import { resolveRoomTime } from '#shared/rooms/time';
import { errorName, loggerFor } from '../../service/log';

const WIDTH = 1024;
const JPEG_QUALITY = 80;
const SHADOW = 'rgb(58 44 40)';

const log = loggerFor('kezlink/look');

export interface PictureRequest {
  manifest: RoomManifest;
  state: RoomState;
  /** The file of each picture, by its path in the manifest. */
  files: ReadonlyMap<string, string>;
  now: Date;
}

export interface RoomPicture {
  jpeg: Uint8Array;
  width: number;
  height: number;
}

interface Pixels {
  /** Red, green, blue and alpha, row by row. */
  data: Uint8Array;
  width: number;
  height: number;
}

/** Converts a box to pixels of the finished picture. */
const toPixelBox = ([x, y, w, h]: Box, scale: number): Box => [
  Math.round(x * scale),
  Math.round(y * scale),
  Math.max(1, Math.round(w * scale)),
  Math.max(1, Math.round(h * scale)),
];

const fromPixels = ({ data, width, height }: Pixels) =>
  sharp(data, { raw: { width, height, channels: 4 } });

async function toPixels(picture: Sharp): Promise<Pixels> {
  const { data, info } = await picture.ensureAlpha().raw().toBuffer({ resolveWithObject: true });
  return { data, width: info.width, height: info.height };
}

const sizeOf = async (file: string): Promise<[number, number]> => {
  const { width, height } = await sharp(file).metadata();
  return [width, height];
};

/** Draws SVG shapes over a part of the room. `box` is in the room's own units. */
const drawing = ([, , w, h]: Box, [x, y, across, down]: Box, shapes: string) =>
  Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${w}" height="${h}" viewBox="${x} ${y} ${across} ${down}" preserveAspectRatio="none">${shapes}</svg>`,
  );

const polygonShape = (polygon: Polygon) => `<polygon points="${polygon.flat().join(' ')}"/>`;

/** The colours of a piece. Each pixel is between the two, depending on the pattern. */
interface Fabric {
  base: Rgb;
  accent: Rgb;
  /** One grey value for each pixel. 255 is the base colour. */
  pattern?: Uint8Array;
}

/** Multiplies each pixel by its colour. The mask says how strongly. */
function colourIn({ data }: Pixels, mask: Pixels, { base, accent, pattern }: Fabric): void {
  const byteAt = (pixels: Uint8Array, at: number) => pixels[at] as number;
  for (let at = 0; at < data.length; at += 4) {
    const alpha = byteAt(mask.data, at + 3);
    if (alpha === 0) continue;
    const [red, green, blue] = [
      byteAt(mask.data, at),
      byteAt(mask.data, at + 1),
      byteAt(mask.data, at + 2),
    ];
    const weight = ((0.299 * red + 0.587 * green + 0.114 * blue) * alpha) / 255 ** 2;
    const grey = pattern ? byteAt(pattern, at / 4) / 255 : 1;
    for (let channel = 0; channel < 3; channel++) {
      const first = accent[channel] as number;
      const colour = first + ((base[channel] as number) - first) * grey;
      data[at + channel] = Math.round(
        byteAt(data, at + channel) * (1 - weight + (weight * colour) / 255),
      );
    }
  }
}

/** Draws a room without the companion. */
export async function composeRoom(request: PictureRequest): Promise<RoomPicture> {
  const { manifest, state, files, now } = request;
  const [canvasWidth, canvasHeight] = manifest.canvas;
  const scale = WIDTH / canvasWidth;
  const height = Math.max(1, Math.round(canvasHeight * scale));
  const time = resolveRoomTime(state, now);
  const { layers, lights, glows } = roomDrawPlan(manifest, state, time, { avatar: false });
  /** Where each layer was drawn. */
  const places = new Map<DrawnLayer, Box>();

  const fileOf = (path: string) => {
    const file = files.get(path);
    if (!file) throw new Error('no file');
    return file;
  };

  async function tileOf({ def }: ResolvedPattern): Promise<GreyTile | null> {
    if (!def.tile) return codeTile(def.id);
    const { data, width, height } = await toPixels(sharp(fileOf(def.tile)));
    return greyTileFromRgba(data, width, height);
  }

  async function fabricOf(layer: DrawnLayer, base: Rgb, [width, height]: [number, number]) {
    const { pattern, frame } = layer;
    const accent = pattern && hexToRgb(pattern.accent);
    const tile = pattern && (await tileOf(pattern));
    if (!accent || !tile) return { base, accent: base };
    const [w, h] = await sizeOf(fileOf(frame.src));
    const whole: PatternQuad = {
      quad: [
        [0, 0],
        [w, 0],
        [w, h],
        [0, h],
      ],
    };
    const { data } = warpPatternGrey({
      tile: mipTile(tile),
      period: pattern.period,
      quads: layer.quads ?? [whole],
      rect: [0, 0, w, h],
      scale: width / w,
      out: [width, height],
    });
    return { base, accent, pattern: data };
  }

  /** Returns a layer's picture, scaled and coloured but not mirrored. */
  async function pieceOf(layer: DrawnLayer, [, , w, h]: Box): Promise<Pixels> {
    const { frame, component, tint } = layer;
    const isCropped = layer.kind === 'slot' && layer.box && component.fit === 'cover';
    const read = async (path: string) => {
      const picture = sharp(fileOf(path));
      if (isCropped) {
        const part = coverCrop(await sizeOf(fileOf(path)), [w, h], component.focus);
        const [left, top, width, height] = toPixelBox(part, 1);
        picture.extract({ left, top, width, height });
      }
      return toPixels(picture.resize(w, h, { fit: 'fill' }));
    };
    const base = tint && hexToRgb(tint);
    if (!base || !frame.mask) return read(frame.src);
    const [piece, mask] = await Promise.all([read(frame.src), read(frame.mask)]);
    colourIn(piece, mask, await fabricOf(layer, base, [w, h]));
    return piece;
  }

  /** Returns how an item sinks into a cushion: where it fades out, and its shadow there. */
  function sinkInto(layer: ItemLayer, piece: Pixels, at: Box) {
    const look = sinkLook(layer);
    if (!look) return null;
    const rect = sunkRect(at, look);
    const alphaAt = (u: number, v: number) => piece.data[4 * (v * piece.width + u) + 3] ?? 0;
    const base = baseSpan(layer, look, [piece.width, piece.height], rect, alphaAt);
    const { cx, cy, rx, ry, alpha } = contactShadow(layer, look, base, rect[2]);
    const stops = [
      [0, alpha],
      [0.55, alpha * 0.55],
      [1, 0],
    ].map(([offset, opacity]) => {
      return `<stop offset="${offset}" stop-color="${SHADOW}" stop-opacity="${opacity}"/>`;
    });
    const [x, , w] = rect;
    return {
      rect,
      shadow: {
        box: [cx - rx, cy - ry, 2 * rx, 2 * ry] as Box,
        shapes: `<radialGradient id="shadow">${stops.join('')}</radialGradient><ellipse cx="${cx}" cy="${cy}" rx="${rx}" ry="${ry}" fill="url(#shadow)"/>`,
      },
      fade: `<linearGradient id="fade" gradientUnits="userSpaceOnUse" x1="0" x2="0" y1="${look.fadeTop}" y2="${look.fadeEnd}"><stop/><stop offset="1" stop-opacity="0"/></linearGradient><rect x="${x}" y="${rect[1]}" width="${w}" height="${rect[3]}" fill="url(#fade)"/>`,
    };
  }

  async function layerOverlays(layer: DrawnLayer): Promise<OverlayOptions[]> {
    const isItem = layer.kind === 'item';
    const at: Box = isItem
      ? itemRect(layer, layer.size ?? (await sizeOf(fileOf(layer.frame.src))))
      : (layer.box ?? [0, 0, canvasWidth, canvasHeight]);
    const piece = await pieceOf(layer, toPixelBox(at, scale));
    const sink = isItem ? sinkInto(layer, piece, at) : null;
    const rect = sink?.rect ?? at;
    const place = toPixelBox(rect, scale);
    places.set(layer, place);
    const kept = [...(sink ? [sink.fade] : []), ...(layer.clip ?? []).map(polygonShape)];
    const masks = kept.map((shapes) => ({
      input: drawing(place, rect, shapes),
      blend: 'dest-in' as const,
    }));
    const picture = fromPixels(piece).flop(isItem && layer.flip);
    const overlay = cropToRoom(await toPixels(picture.composite(masks)), place);
    if (!sink) return overlay;
    const shadowPlace = toPixelBox(sink.shadow.box, scale);
    const shadow = drawing(shadowPlace, sink.shadow.box, sink.shadow.shapes);
    return [...(await cropToRoom(await toPixels(sharp(shadow)), shadowPlace)), ...(await overlay)];
  }

  async function glowOverlay(
    { src, owner, tint, cycle }: PlanGlow,
    blend: Blend,
  ): Promise<OverlayOptions[]> {
    const place = places.get(owner);
    if (!place) return [];
    const picture = sharp(fileOf(src)).resize(place[2], place[3], { fit: 'fill' });
    const light = await toPixels(picture.flop(owner.kind === 'item' && owner.flip));
    const colour = hexToRgb((cycle ? cycleColour(now.getTime()) : tint) ?? '');
    const { data } = light;
    for (let at = 0; colour && at < data.length; at += 4) {
      const [red = 0, green = 0, blue = 0] = [data[at], data[at + 1], data[at + 2]];
      const value = Math.max(red, green, blue) / 255;
      for (const channel of [0, 1, 2] as const) {
        data[at + channel] = Math.round(value * colour[channel]);
      }
    }
    return (await cropToRoom(light, place)).map((overlay) => ({ ...overlay, blend }));
  }

  /** Cuts a picture to the part inside of the room's picture. Returns nothing if there is none. */
  async function cropToRoom(pixels: Pixels, [x, y, w, h]: Box): Promise<OverlayOptions[]> {
    const [left, top] = [Math.max(0, x), Math.max(0, y)];
    const width = Math.min(WIDTH, x + w) - left;
    const rows = Math.min(height, y + h) - top;
    if (width <= 0 || rows <= 0) return [];
    const part = { left: left - x, top: top - y, width, height: rows };
    const { data } = await toPixels(fromPixels(pixels).extract(part));
    return [{ input: Buffer.from(data), raw: { width, height: rows, channels: 4 }, left, top }];
  }

  /** Leaves out what can't be drawn. */
  const skipOnError = async (what: string, id: string, draw: Promise<OverlayOptions[]>) => {
    try {
      return await draw;
    } catch (error) {
      log.warn(`${id}: ${what} skipped (${errorName(error)})`);
      return [];
    }
  };

  const drawn = layers.filter((layer) => layer.kind !== 'avatar');
  const pieces = await Promise.all(
    drawn.map((layer) => skipOnError('layer', layer.component.id, layerOverlays(layer))),
  );
  const lit = await Promise.all(
    lights.map((light) =>
      skipOnError('light', light.owner.component.id, glowOverlay(light, 'colour-dodge')),
    ),
  );
  const glowing = await Promise.all(
    glows.map((glow) => skipOnError('glow', glow.owner.component.id, glowOverlay(glow, 'screen'))),
  );
  const black = { width: WIDTH, height, channels: 4, background: 'black' } as const;
  const room = sharp({ create: black }).composite([...pieces, ...lit, ...glowing].flat());
  const jpeg = await room
    .flatten({ background: 'black' })
    .jpeg({ quality: JPEG_QUALITY })
    .toBuffer();
  return { jpeg, width: WIDTH, height };
}
