import sharp from 'sharp';
import type { Box } from '#shared/rooms/manifest';
import type { RoomTime } from '#shared/rooms/names';
import { type Card, type Material, sheetsOf } from './card';
import { cornerAt, type Scene, shine, sideAt } from './light';
import { noise } from './noise';
import type { Piece } from './piece';

// Turns cards into a painting: with uneven edges, lit from one side, and with shadows on each
// other.

/** Distances at which a card can shade others. */
const STEPS = [2, 4, 7, 11, 16, 23, 32, 44];
const SHADED = 0.4;
const EDGE = { reach: 3, light: 0.17 };
/** How strongly the light is reduced to four levels. */
const STEPPED = 0.38;

/** A piece before it is lit: its cards with uneven edges. */
interface Cut {
  box: Box;
  cards: readonly Card[];
  /** Premultiplied, from 0 to 255. */
  colour: Float32Array;
  alpha: Float32Array;
  mask: Float32Array;
  /** The brightness that the forms of the cards give, from 0 to 1. */
  light: Float32Array;
  /** The number of the top card, from 1. */
  order: Uint16Array;
}

async function cutOut(cards: readonly Card[], box: Box, wobble: number): Promise<Cut> {
  const sheets = await sheetsOf(cards, box);
  const [left, top, width, height] = box;
  const size = width * height;
  const cut: Cut = {
    box,
    cards,
    colour: new Float32Array(3 * size),
    alpha: new Float32Array(size),
    mask: new Float32Array(size),
    light: new Float32Array(size),
    order: new Uint16Array(size),
  };
  const inX = (x: number) => Math.min(Math.max(x, 0), width - 1);
  const inY = (y: number) => Math.min(Math.max(y, 0), height - 1);
  let pixel = 0;
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++, pixel++) {
      const [cx, cy] = [(left + x) / 64, (top + y) / 64];
      const fromX = inX(x + wobble * (noise(cx, cy) + 0.5 * noise(4 * cx, 4 * cy)));
      const fromY = inY(y + wobble * (noise(cx + 90, cy) + 0.5 * noise(4 * cx + 90, 4 * cy)));
      const [x0, y0] = [Math.floor(fromX), Math.floor(fromY)];
      const [u, v] = [fromX - x0, fromY - y0];
      const [a, b] = [4 * (y0 * width + x0), 4 * (y0 * width + inX(x0 + 1))];
      const [c, d] = [4 * (inY(y0 + 1) * width + x0), 4 * (inY(y0 + 1) * width + inX(x0 + 1))];
      const [wa, wb, wc, wd] = [(1 - u) * (1 - v), u * (1 - v), (1 - u) * v, u * v];
      const read = (sheet: Uint8Array, channel: number) =>
        (sheet[a + channel] as number) * wa +
        (sheet[b + channel] as number) * wb +
        (sheet[c + channel] as number) * wc +
        (sheet[d + channel] as number) * wd;
      const alpha = read(sheets.colour, 3);
      if (alpha === 0) continue;
      cut.alpha[pixel] = alpha;
      for (let channel = 0; channel < 3; channel++) {
        cut.colour[3 * pixel + channel] = read(sheets.colour, channel);
      }
      cut.mask[pixel] = read(sheets.mask, 0);
      cut.light[pixel] = read(sheets.light, 0) / (read(sheets.light, 3) || 255);
      const nearest = 4 * (Math.round(fromY) * width + Math.round(fromX));
      cut.order[pixel] =
        (sheets.order[nearest] as number) + 256 * (sheets.order[nearest + 1] as number);
    }
  }
  return cut;
}

type Side = ReturnType<typeof sideAt>;

/** Blurs one channel. */
async function blurred(data: Uint8Array, [, , width, height]: Box, by: number) {
  const image = sharp(data, { raw: { width, height, channels: 1 } }).blur(by);
  return image.extractChannel(0).raw().toBuffer();
}

/** The brush marks on each material, from -1 to 1. */
const BRUSH: Record<Material, (x: number, y: number) => number> = {
  plain: (x, y) => 0.16 * noise(x / 90, y / 90),
  wood: (x, y) => 0.8 * noise(x / 128, y / 4) + 0.4 * noise(x / 40, y / 9),
  post: (x, y) => 0.8 * noise(x / 4, y / 128) + 0.4 * noise(x / 9, y / 40),
  cloth: (x, y) =>
    0.4 * noise(x / 2.5, y / 7) + 0.4 * noise(x / 7, y / 2.5) + 0.2 * noise(x / 40, y / 40),
  leaf: (x, y) => noise(x / 16, y / 16),
};
const BRUSHED = 0.08;

/** Returns the light on each pixel, with the shadows of cards on each other. */
async function lightOn(cut: Cut, [fromX, fromY]: Side) {
  const { box, cards, order } = cut;
  const [left, top, width, height] = box;
  const heights = Float32Array.from([0, ...cards.map((card) => card.height)]);
  const shade = new Uint8Array(order.length);
  const edge = new Uint8Array(order.length);
  const towards = (x: number, y: number, step: number) => {
    const [tx, ty] = [Math.round(x + fromX * step), Math.round(y + fromY * step)];
    return tx < 0 || ty < 0 || tx >= width || ty >= height
      ? -1
      : (order[ty * width + tx] as number);
  };
  let pixel = 0;
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++, pixel++) {
      const own = order[pixel] as number;
      if (own === 0) continue;
      for (const step of STEPS) {
        const other = towards(x, y, step);
        if (other > own && (heights[other] as number) >= step) {
          shade[pixel] = 255;
          break;
        }
      }
      const beside = towards(x, y, EDGE.reach);
      if (beside >= 0 && beside < own && (heights[own] as number) > 0) edge[pixel] = 255;
    }
  }
  const [shades, edges] = await Promise.all([blurred(shade, box, 3.2), blurred(edge, box, 0.8)]);
  return Float32Array.from(cut.light, (form, i) => {
    const card = cards[(order[i] as number) - 1];
    if (!card) return form;
    const [x, y] = [left + (i % width), top + Math.floor(i / width)];
    const light =
      form -
      (SHADED * (shades[i] as number)) / 255 +
      (EDGE.light * (edges[i] as number)) / 255 +
      BRUSHED * BRUSH[card.material](x, y);
    return light + STEPPED * (softStep(light) - light);
  });
}

function softStep(light: number) {
  const step = Math.floor(4 * light);
  const share = Math.min(Math.max((4 * light - step - 0.3) / 0.4, 0), 1);
  return (step + share * share * (3 - 2 * share)) / 4;
}

/** Returns the shadow that the piece casts on the wall and the ground. */
async function shadowOf(piece: Piece, cut: Cut, from: Side) {
  const { box, alpha } = cut;
  const [left, top, width, height] = box;
  const { shadow = 0, feet = [] } = piece;
  const behind = shadow
    ? await blurred(Uint8Array.from(alpha), box, Math.max(2, shadow / 2))
    : null;
  const [right, down] = [Math.round(-from[0] * shadow), Math.round(-from[1] * shadow)];
  const ground = (x: number, y: number) =>
    feet.reduce((max, [cx, cy, rx, ry]) => {
      const far = ((x - cx) / rx) ** 2 + ((y - cy) / ry) ** 2;
      return far < 1 ? Math.max(max, 0.72 * (1 - far) ** 1.3) : max;
    }, 0);
  return Float32Array.from(alpha, (_, i) => {
    const [x, y] = [i % width, Math.floor(i / width)];
    const [bx, by] = [x - right, y - down];
    const inside = behind && bx >= 0 && by >= 0 && bx < width && by < height;
    const thrown = inside ? (0.34 * (behind[by * width + bx] as number)) / 255 : 0;
    return Math.max(thrown, ground(left + x, top + y));
  });
}

/** Returns how strongly each pixel shines, with soft edges. */
const litOf = ({ box, cards, order }: Cut) =>
  blurred(
    Uint8Array.from(order, (top) => 255 * (cards[top - 1]?.shines ?? 0)),
    box,
    0.7,
  );

/** Paints a piece at one time of day. */
function paintAt(
  piece: Piece,
  cut: Cut,
  light: Float32Array,
  shadow: Float32Array,
  lit: Uint8Array,
  time: RoomTime,
  scene: Scene,
) {
  const { box, colour, alpha } = cut;
  const [left, top, width, height] = box;
  const table = scene.lights[time];
  const pixels = new Uint8Array(4 * width * height);
  const placed = piece.slot !== 'item';
  for (let i = 0; i < alpha.length; i++) {
    const cover = (alpha[i] as number) / 255;
    const under = (shadow[i] as number) * (1 - cover);
    const whole = cover + under;
    if (whole === 0) continue;
    const [x, y] = [left + (i % width), top + Math.floor(i / width)];
    const shines = time === 'day' ? 0 : (lit[i] as number) / 255;
    let here = light[i] as number;
    if (placed && !piece.outdoors) {
      here -= cornerAt(scene, x, y);
      if (piece.sunlit && table.sun) here += table.sun * scene.sun(x, y);
    }
    const grain = 1 + 0.02 * noise(x * 0.9, y * 0.9);
    for (const channel of [0, 1, 2] as const) {
      let factor = 0.87 + 0.26 * here;
      if (!piece.outdoors) {
        factor = shine(table, channel, here);
        if (!placed) factor += table.small[channel] * (0.45 + 1.1 * Math.max(here, 0));
        factor += shines * (table.shining[channel] * (0.86 + 0.2 * here) - factor);
      }
      const own = Math.min((colour[3 * i + channel] as number) * factor * grain, 255 * cover);
      pixels[4 * i + channel] = Math.round((own + table.cast[channel] * under) / whole);
    }
    pixels[4 * i + 3] = Math.round(255 * whole);
  }
  return pixels;
}

export interface Painted {
  /** RGBA, not premultiplied. */
  pixels: Uint8Array;
  width: number;
  height: number;
}

/** Paints a piece at each time of day, and a mask of its tintable areas. */
export async function paint(piece: Piece, times: readonly RoomTime[], scene: Scene) {
  const { box, cards, wobble = 1.5 } = piece;
  const [left, , width, height] = box;
  const frames = new Map<RoomTime, Painted>();
  let cut: Cut | undefined;
  let lit = new Uint8Array();
  const lights = new Map<unknown, Float32Array>();
  for (const time of times) {
    if (!cut || typeof cards === 'function') {
      cut = await cutOut(typeof cards === 'function' ? cards(time) : cards, box, wobble);
      lit = await litOf(cut);
      lights.clear();
    }
    const from = sideAt(
      time,
      scene,
      piece.slot === 'item' ? scene.canvas[0] / 2 : left + width / 2,
    );
    const light = lights.get(from) ?? (await lightOn(cut, from));
    lights.set(from, light);
    const shadow = await shadowOf(piece, cut, from);
    frames.set(time, {
      pixels: paintAt(piece, cut, light, shadow, lit, time, scene),
      width,
      height,
    });
  }
  return { frames, mask: cut?.mask, alpha: cut?.alpha, lit };
}
