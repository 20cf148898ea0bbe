import { readFileSync } from 'node:fs';
import sharp, { type Blend, type OverlayOptions, type Sharp } from 'sharp';
import { hexToRgb } from '#shared/rooms/colour';
import { cycleColour } from '#shared/rooms/drawing/cycleColour';
import { type DrawnLayer, itemRect, type PlanGlow, roomDrawPlan } from '#shared/rooms/drawing/plan';
import { sinkLook, sunkRect } from '#shared/rooms/drawing/sunkItem';
import { type Box, parseRoomManifest, type RoomManifest } from '#shared/rooms/manifest';
import type { RoomTime } from '#shared/rooms/names';
import { mixPatternColour } from '#shared/rooms/patterns/definitions';
import { codeTile, mipTile } from '#shared/rooms/patterns/tiles';
import { warpPatternGrey } from '#shared/rooms/patterns/warp';
import type { RoomState } from '#shared/rooms/state';
import { PACKS } from './pack';

// Composes a room like the program does, for previews of a pack.

export function readPack(id: string): RoomManifest {
  const manifest = parseRoomManifest(
    JSON.parse(readFileSync(`${PACKS}/${id}/manifest.json`, 'utf8')),
  );
  if (!manifest) throw new Error(`The manifest of ${id} is refused.`);
  return manifest;
}

const read = (path: string) =>
  sharp(path).ensureAlpha().raw().toBuffer({ resolveWithObject: true });

/** Draws a picture in its chosen colour and pattern. */
export async function dyed(folder: string, { frame, tint, pattern, quads }: DrawnLayer) {
  const { data, info } = await read(`${folder}/${frame.src}`);
  const { width, height } = info;
  const raw = { width, height, channels: 4 } as const;
  const base = tint && hexToRgb(tint);
  if (!base || !frame.mask) return sharp(data, { raw });
  const mask = await read(`${folder}/${frame.mask}`);
  const tile = pattern && codeTile(pattern.def.id);
  const accent = pattern && hexToRgb(pattern.accent);
  const whole: Box = [0, 0, width, height];
  const corners = [
    [0, 0],
    [width, 0],
    [width, height],
    [0, height],
  ] as const;
  const grey =
    tile &&
    warpPatternGrey({
      tile: mipTile(tile),
      period: pattern.period,
      quads: quads ?? [{ quad: corners.map(([x, y]) => [x, y]) as never }],
      rect: whole,
      scale: 1,
    });
  for (let i = 0; i < width * height; i++) {
    const cover = (mask.data[4 * i + 3] as number) / 255;
    if (cover === 0) continue;
    const colour =
      grey && accent ? mixPatternColour(base, accent, (grey.data[i] as number) / 255) : base;
    for (const channel of [0, 1, 2] as const) {
      const own = data[4 * i + channel] as number;
      data[4 * i + channel] = Math.round(own * (1 - cover + (cover * colour[channel]) / 255));
    }
  }
  return sharp(data, { raw });
}

/** Draws a light in the colour of its lamp. */
export async function glowing(folder: string, { src, tint, cycle, owner }: PlanGlow) {
  const { data, info } = await read(`${folder}/${src}`);
  const raw = { width: info.width, height: info.height, channels: 4 } as const;
  const colour = hexToRgb(cycle ? cycleColour(0, owner.z / 7) : (tint ?? ''));
  for (let i = 0; colour && i < data.length; i += 4) {
    const light = Math.max(...data.subarray(i, i + 3)) / 255;
    data.set(
      colour.map((channel) => channel * light),
      i,
    );
  }
  return sharp(data, { raw });
}

/** Cuts off the parts of an item that furniture hides, or that have sunk into it. */
async function uncovered(image: Sharp, layer: DrawnLayer, [x, y, w, h]: Box) {
  const sink = layer.kind === 'item' ? sinkLook(layer) : null;
  const clips = (layer.clip ?? []).map((polygon) => `<polygon points="${polygon.join(' ')}"/>`);
  if (sink) clips.push(`<path d="M${x} ${y}h${w}V${sink.contact}h${-w}z"/>`);
  const { data, info } = await image.png().toBuffer({ resolveWithObject: true });
  const masks = clips.map((shape) => ({
    input: Buffer.from(
      `<svg xmlns="http://www.w3.org/2000/svg" width="${info.width}" height="${info.height}" viewBox="${x} ${y} ${w} ${h}" preserveAspectRatio="none">${shape}</svg>`,
    ),
    blend: 'dest-in' as const,
  }));
  return sharp(await sharp(data).composite(masks).png().toBuffer());
}

export async function composeRoom(
  manifest: RoomManifest,
  state: RoomState,
  time: RoomTime,
  scale: number,
  figure?: Buffer,
) {
  const folder = `${PACKS}/${manifest.id}`;
  const plan = roomDrawPlan(manifest, state, time);
  const [width, height] = plan.canvas.map((length) => Math.round(length * scale)) as [
    number,
    number,
  ];
  const overlays: OverlayOptions[] = [];
  /** Adds the part of a picture that fits on the canvas. */
  const lay = async (image: Sharp, box: Box, blend: Blend) => {
    const [x, y, w, h] = box.map((length) => Math.round(length * scale)) as [
      number,
      number,
      number,
      number,
    ];
    const [left, top] = [Math.max(0, x), Math.max(0, y)];
    const [right, bottom] = [Math.min(width, x + w), Math.min(height, y + h)];
    if (right <= left || bottom <= top) return;
    const sized = await image.resize(w, h, { fit: 'fill' }).png().toBuffer();
    const input = await sharp(sized)
      .extract({ left: left - x, top: top - y, width: right - left, height: bottom - top })
      .toBuffer();
    overlays.push({ input, left, top, blend });
  };
  const boxOf = (layer: DrawnLayer): Box => {
    if (layer.kind === 'slot') return layer.box ?? [0, 0, ...plan.canvas];
    const sink = sinkLook(layer);
    const box = itemRect(layer, [1, 1]);
    return sink ? sunkRect(box, sink) : box;
  };
  for (const layer of plan.layers) {
    if (layer.kind !== 'avatar') {
      const image = await dyed(folder, layer);
      if (layer.kind === 'item' && layer.flip) image.flop();
      const box = boxOf(layer);
      await lay(await uncovered(image, layer, box), box, 'over');
    } else if (figure) {
      const { x, y, height: tall } = layer;
      await lay(sharp(figure), [x - tall / 4, y - tall, tall / 2, tall], 'over');
    }
  }
  for (const light of plan.lights) {
    await lay(await glowing(folder, light), boxOf(light.owner), 'colour-dodge');
  }
  for (const glow of plan.glows) {
    await lay(await glowing(folder, glow), boxOf(glow.owner), 'screen');
  }
  const ground = { width, height, channels: 3, background: '#000' } as const;
  return sharp({ create: ground }).composite(overlays).png().toBuffer();
}
