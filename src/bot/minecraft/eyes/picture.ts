import type { Coat, Rgb } from './colours';
import { type Figure, hitFigure } from './figures';
import { type Hit, hitBox, type Ray, type Side } from './rays';
import type { BlockAppearance } from './shapes';
import { colourOfSky, type Sky } from './sky';
import { REACH, type Surroundings } from './surroundings';
import { isGap, toneOf } from './texture';

export const WIDTH = 256;
export const HEIGHT = 144;
/** The half height of the picture at a distance of one. */
export const SLOPE = Math.tan((35 * Math.PI) / 180);

const SHADE: Readonly<Record<Side, number>> = { x: 0.8, y: 1, z: 0.64 };
const UNDERSIDE = 0.5;
/** Where the haze begins, as a share of the range of sight. */
const HAZE = 0.55;
/** The opacity of a block of water. */
const WATER_HIDES = 0.12;

/** The position and direction of the view. */
export interface View {
  x: number;
  y: number;
  z: number;
  /** In the game library's convention: 0 is north, and half a turn is south. */
  yaw: number;
  /** Positive is upwards. */
  pitch: number;
}

/** Something in the picture, with its size and position. */
export interface Seen {
  name: string;
  pixels: number;
  /** The sum of its pixels' horizontal positions, each from 0 to 1. */
  right: number;
  nearest: number;
  isFigure: boolean;
}

interface Shown {
  figure: Figure;
  /** The part of the picture that it may cover. */
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** Returns the distance along the ray to the next border between blocks. */
const toNext = (from: number, at: number, step: number, per: number): number =>
  step === 0 ? Number.POSITIVE_INFINITY : (step > 0 ? at + 1 - from : from - at) * per;

/** A picture of what she sees, drawn with one ray for each pixel. */
export class Picture {
  /** The bytes of each pixel are red, green, blue and 255. */
  readonly pixels = new Uint8ClampedArray(WIDTH * HEIGHT * 4).fill(255);
  private readonly things = new Map<string, Seen>();
  private readonly lights = new Map<number, number>();
  private readonly ray: Ray;
  // The colour that the ray has collected, and the share of light still to collect.
  private red = 0;
  private green = 0;
  private blue = 0;
  private left = 1;

  constructor(
    private readonly land: Surroundings,
    private readonly sky: Sky,
    figures: readonly Figure[],
    view: View,
  ) {
    const { x, y, z, yaw, pitch } = view;
    this.ray = { x, y, z, dx: 0, dy: 0, dz: 0 };
    const [sinYaw, cosYaw] = [Math.sin(yaw), Math.cos(yaw)];
    const [sinPitch, cosPitch] = [Math.sin(pitch), Math.cos(pitch)];
    const shown = figures.flatMap((figure) => {
      const [dx, dy, dz] = [figure.x - x, figure.y + figure.height / 2 - y, figure.z - z];
      const ahead = -dx * sinYaw - dz * cosYaw;
      const depth = ahead * cosPitch + dy * sinPitch;
      const size = Math.max(figure.radius, figure.height / 2);
      if (Math.hypot(dx, dy, dz) > REACH || depth < -size) return [];
      // A figure this close may be anywhere in the picture.
      const reach = depth > size ? ((size * 1.3) / (depth - size) / SLOPE) * (HEIGHT / 2) : WIDTH;
      const scale = HEIGHT / 2 / SLOPE / Math.max(depth, 0.1);
      const column = WIDTH / 2 + (dx * cosYaw - dz * sinYaw) * scale;
      const row = HEIGHT / 2 - (dy * cosPitch - ahead * sinPitch) * scale;
      const [left, right] = [column - reach, column + reach];
      return [{ figure, left, right, top: row - reach, bottom: row + reach }];
    });

    for (let row = 0; row < HEIGHT; row++) {
      const v = (1 - (2 * (row + 0.5)) / HEIGHT) * SLOPE;
      const level = cosPitch - v * sinPitch;
      for (let column = 0; column < WIDTH; column++) {
        const u = (((2 * (column + 0.5)) / WIDTH - 1) * SLOPE * WIDTH) / HEIGHT;
        const length = Math.hypot(1, u, v);
        this.ray.dx = (u * cosYaw - level * sinYaw) / length;
        this.ray.dy = (sinPitch + v * cosPitch) / length;
        this.ray.dz = (-u * sinYaw - level * cosYaw) / length;
        this.draw(column, row, shown);
      }
    }
  }

  /** The things in the picture, the largest first. */
  get seen(): Seen[] {
    return [...this.things.values()].sort((a, b) => b.pixels - a.pixels);
  }

  private draw(column: number, row: number, shown: readonly Shown[]): void {
    this.red = this.green = this.blue = 0;
    this.left = 1;
    let body: (Hit & { figure: Figure; colour: Rgb }) | undefined;
    for (const { figure, left, right, top, bottom } of shown) {
      if (column < left || column > right || row < top || row > bottom) continue;
      const hit = hitFigure(this.ray, figure);
      if (hit && hit.distance < (body?.distance ?? REACH)) body = { ...hit, figure };
    }
    const { dx, dy, dz } = this.ray;
    const ends = this.follow(column, body?.distance ?? REACH);
    if (ends === 'free' && body) {
      const { figure, distance, side, colour } = body;
      const light = this.lightAt(figure.x, figure.y + 0.5, figure.z);
      this.gather(colour, light * (side === 'y' ? 1 : SHADE[side] + 0.15), distance, 1);
      this.note(figure.name, column, distance, true);
    } else if (ends !== 'met') {
      this.gather(colourOfSky(this.sky, dx, dy, dz), 1, 0, 1);
    }
    this.pixels.set([this.red, this.green, this.blue], (row * WIDTH + column) * 4);
  }

  /**
   * Follows the ray from block to block. It stops at an opaque block, at this distance, or where
   * the land is unknown.
   */
  private follow(column: number, until: number): 'met' | 'free' | 'lost' {
    const { land, ray } = this;
    let [x, y, z] = [Math.floor(ray.x), Math.floor(ray.y), Math.floor(ray.z)];
    const [stepX, stepY, stepZ] = [Math.sign(ray.dx), Math.sign(ray.dy), Math.sign(ray.dz)];
    const [perX, perY, perZ] = [Math.abs(1 / ray.dx), Math.abs(1 / ray.dy), Math.abs(1 / ray.dz)];
    let nextX = toNext(ray.x, x, stepX, perX);
    let nextY = toNext(ray.y, y, stepY, perY);
    let nextZ = toNext(ray.z, z, stepZ, perZ);
    let distance = 0;
    let side: Side = 'y';
    /** What the ray is passing through, such as water. */
    let within = '';
    while (distance < until) {
      const state = land.state(x, y, z);
      if (state < 0) return 'lost';
      const look = state > 0 ? land.look(state, x, y, z) : undefined;
      if (!look) {
        within = '';
      } else if (look.parts) {
        const hit = this.hitParts(look, x, y, z);
        if (hit && hit.distance < until) {
          this.note(look.name, column, hit.distance);
          this.paint(look, hit.coat, hit, x, y, z);
          return 'met';
        }
      } else if (look.name === within) {
        if (look.name === 'water') this.gather(look.coat.side, 0.4, distance, WATER_HIDES);
      } else if (distance > 0 || look.clear > 0) {
        const outX = side === 'x' ? x - stepX : x;
        const outY = side === 'y' ? y - stepY : y;
        const outZ = side === 'z' ? z - stepZ : z;
        this.note(look.name, column, distance);
        this.paint(look, look.coat, { distance, side }, outX, outY, outZ);
        if (look.clear === 0) return 'met';
        within = look.name;
      }
      if (nextX < nextY && nextX < nextZ) {
        x += stepX;
        distance = nextX;
        nextX += perX;
        side = 'x';
      } else if (nextY < nextZ) {
        y += stepY;
        distance = nextY;
        nextY += perY;
        side = 'y';
      } else {
        z += stepZ;
        distance = nextZ;
        nextZ += perZ;
        side = 'z';
      }
    }
    return until < REACH ? 'free' : 'lost';
  }

  private hitParts({ parts = [] }: BlockAppearance, x: number, y: number, z: number) {
    let first: (Hit & { coat: Coat }) | undefined;
    for (const { box, coat, isSparse } of parts) {
      const hit = hitBox(this.ray, box, x, y, z);
      if (hit && isSparse && isGap(this.ray, hit)) continue;
      if (hit && hit.distance < (first?.distance ?? REACH)) first = { ...hit, coat };
    }
    return first;
  }

  /** Adds the surface that the ray hits. Its light is that of the place in front of it. */
  private paint(
    look: BlockAppearance,
    coat: Coat,
    hit: Hit,
    x: number,
    y: number,
    z: number,
  ): void {
    const { ray } = this;
    const isTop = hit.side === 'y' && ray.dy < 0;
    const shade = hit.side === 'y' && !isTop ? UNDERSIDE : SHADE[hit.side];
    const light = look.glows ? 1 : shade * this.lightAt(x, y, z);
    const tone = look.clear > 0 ? 1 : toneOf(coat, ray, hit);
    const colour = tone === 'spot' ? coat.spots : undefined;
    const usual = isTop ? coat.top : coat.side;
    this.gather(
      colour ?? usual,
      tone === 'spot' ? light : light * tone,
      hit.distance,
      1 - look.clear,
    );
  }

  private lightAt(x: number, y: number, z: number): number {
    const { land, sky, lights } = this;
    const [atX, atY, atZ] = [Math.floor(x), Math.floor(y), Math.floor(z)];
    // The key is unique within her range of sight.
    const key = ((atX & 511) << 18) | ((atY & 511) << 9) | (atZ & 511);
    const known = lights.get(key);
    if (known !== undefined) return known;
    const outside = land.openness(atX, atY, atZ) * sky.daylight;
    const share = Math.max(outside, land.lamplight(atX, atY, atZ) * 0.85);
    const light = sky.least + (1 - sky.least) * share;
    lights.set(key, light);
    return light;
  }

  /** Adds a colour with this opacity, which fades with the distance. */
  private gather([red, green, blue]: Rgb, light: number, distance: number, share: number): void {
    const part = this.left * share;
    const haze = Math.max(0, (distance / REACH - HAZE) / (1 - HAZE)) ** 1.5;
    const clear = part * light * (1 - haze);
    this.red += red * clear;
    this.green += green * clear;
    this.blue += blue * clear;
    this.left -= part;
    if (haze === 0) return;
    const { dx, dz } = this.ray;
    const [skyRed, skyGreen, skyBlue] = colourOfSky(this.sky, dx, 0, dz);
    this.red += skyRed * part * haze;
    this.green += skyGreen * part * haze;
    this.blue += skyBlue * part * haze;
  }

  private note(name: string, column: number, distance: number, isFigure = false): void {
    const known = this.things.get(name);
    const thing = known ?? { name, pixels: 0, right: 0, nearest: distance, isFigure };
    if (!known) this.things.set(name, thing);
    thing.pixels++;
    thing.right += column / WIDTH;
    if (distance < thing.nearest) thing.nearest = distance;
  }
}
