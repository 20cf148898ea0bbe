/*
 * Paints irises that follow the gaze, in one of two ways: a sprite that slides below a clip, or
 * drawn frames in a grid that fade into each other. Callers get either one through the same
 * interface. `follow` takes the new gaze and tells whether a repaint is due, and `paint` then uses
 * the state that `follow` has stored, so it must come second.
 */
import {
  type IrisCell,
  type IrisGrid,
  type IrisLayer,
  irisCell,
  irisFrameAt,
  irisHalfAt,
  irisLayerOf,
  irisOf,
} from '#shared/faces/iris';
import type { FaceBox, FacepackManifest } from '#shared/faces/pack';
import type { Point } from '../idle/gaze';
import type { FaceImageCache } from './imageCache';
import type { PosedExpression } from './scene';
import { type Brush, Sheet } from './sheet';

/** The irises of a face pack that has its own pictures for looking around. */
export interface Irises {
  /** The part of the face in which the irises are. */
  readonly box: FaceBox;
  /** Turns the irises to a point. Returns whether they must be painted again. */
  follow(eye: Point, now: number): boolean;
  /** Paints the irises onto the face's base picture. */
  paint(brush: Brush, base: string): void;
  /** Paints what is visible of the irises below half-shut lids. */
  paintHalf(brush: Brush): void;
}

export function irisesOf(
  pack: FacepackManifest,
  { expression, pose }: PosedExpression,
  images: FaceImageCache,
): Irises | undefined {
  // A layer is preferred if the pack has both kinds. With neither, the result is undefined.
  const layer = irisLayerOf(pack, expression, pose);
  if (layer) return new SlidingIrises(layer, images);
  const grid = irisOf(pack, expression, pose);
  return grid && new DrawnIrises(grid, images);
}

/**
 * One look with irises is enough, so `irisesOf` can still return undefined for another look of the
 * same pack.
 */
export const hasIrises = (pack: FacepackManifest) =>
  Object.entries(pack.expressions).some(([expression, { poses }]) =>
    Object.keys(poses).some(
      (pose) => irisLayerOf(pack, expression, pose) || irisOf(pack, expression, pose),
    ),
  );

type Offset = readonly [number, number];

/** Returns the shift of an iris, interpolated between the positions that the layer lists. */
export function layerOffset(
  { x, y }: Pick<IrisLayer, 'x' | 'y'>,
  d: IrisLayer['eyes'][number]['d'],
  look: Point,
): Offset {
  const [column, right] = positionOn(x, look.x);
  const [row, down] = positionOn(y, look.y);
  // A gap in the table counts as no shift.
  const at = (i: number, j: number): Offset => d[row + j]?.[column + i] ?? [0, 0];
  const mix = (a: Offset, b: Offset, share: number): Offset => [
    a[0] + (b[0] - a[0]) * share,
    a[1] + (b[1] - a[1]) * share,
  ];
  // Mixes along x in both rows first, then between the rows along y.
  return mix(mix(at(0, 0), at(1, 0), right), mix(at(0, 1), at(1, 1), right), down);
}

/** Returns the index of the mark before a value, and the value's position up to the next mark. */
function positionOn(axis: readonly number[], value: number): [index: number, share: number] {
  const above = axis.findIndex((mark) => mark >= value);
  // Looks before the first mark stay at it.
  if (above === 0) return [0, 0];
  // Looks past the last mark stay there too. An axis with a single mark gives index -1 and share
  // 1, which still picks its only entry.
  if (above < 0) return [axis.length - 2, 1];
  // `from` is below the value and `to` isn't, so the divisor is above 0. With marks -1, 0 and 1, a
  // value of 0.25 gives index 1 and share 0.25.
  const [from = 0, to = 1] = axis.slice(above - 1);
  return [above - 1, (value - from) / (to - from)];
}

const LAYER_GAIN = 1.5;
/** Ignore smaller shifts, in pixels. */
const MIN_SHIFT = 0.04;

class SlidingIrises implements Irises {
  readonly box: FaceBox;
  private readonly sheet = new Sheet();
  private look: Point = { x: 0, y: 0 };
  /**
   * The shifts at the last `paint`. `follow` compares with these and not with the previous frame,
   * so slow movements add up until they are worth a repaint.
   */
  private painted: Offset[];

  constructor(
    private readonly layer: IrisLayer,
    private readonly images: FaceImageCache,
  ) {
    this.box = layer.box;
    // Nothing is painted yet, but `follow` returns false for a straight look. The first paint must
    // therefore not wait for it.
    this.painted = this.offsets(this.look);
  }

  follow(eye: Point): boolean {
    this.look = { x: eye.x * LAYER_GAIN, y: eye.y * LAYER_GAIN };
    const isFar = (at: Offset, i: number) =>
      at.some((value, axis) => Math.abs(value - Number(this.painted[i]?.[axis])) >= MIN_SHIFT);
    return this.offsets(this.look).some(isFar);
  }

  paint(brush: Brush): void {
    this.painted = this.offsets(this.look);
    this.slide(brush, this.layer, this.painted);
  }

  paintHalf(brush: Brush): void {
    const { half } = this.layer;
    if (half) this.slide(brush, half, this.offsets(this.look));
  }

  private offsets(look: Point): Offset[] {
    return this.layer.eyes.map(({ d }) => layerOffset(this.layer, d, look));
  }

  /** Paints the whites, and the irises where the clip shows them. */
  private slide(brush: Brush, white: { empty: string; clip: string }, offsets: Offset[]): void {
    const { box, eyes, sprite } = this.layer;
    const [empty, clip, iris] = [white.empty, white.clip, sprite].map((it) => this.images.get(it));
    // The base picture stays as it is unless all three pictures have loaded.
    if (!empty || !clip || !iris) return;
    const [left, top] = box;
    const sheetBrush = this.sheet.prepare(box);
    for (const [i, { rect }] of eyes.entries()) {
      const [dx, dy] = offsets[i] ?? [0, 0];
      // The sprite starts at the corner of the box, so only the part of an eye within the box can
      // be copied. With the box at 80, an eye at 100 is read from column 20 and painted at 100
      // plus its shift.
      const [x0, y0, x1, y1] = intersection(rect, box);
      const size = [x1 - x0, y1 - y0] as const;
      if (size[0] <= 0 || size[1] <= 0) continue;
      sheetBrush.drawImage(iris, x0 - left, y0 - top, ...size, x0 + dx, y0 + dy, ...size);
    }
    // Keeps the irises only where the clip is opaque. This needs a separate sheet, as it would
    // erase the rest of the face on `brush`.
    sheetBrush.globalCompositeOperation = 'destination-in';
    sheetBrush.drawImage(clip, left, top);
    sheetBrush.globalCompositeOperation = 'source-over';
    brush.drawImage(empty, left, top);
    brush.drawImage(this.sheet.canvas, left, top);
  }
}

const intersection = (inner: FaceBox, outer: FaceBox): FaceBox => [
  Math.max(inner[0], outer[0]),
  Math.max(inner[1], outer[1]),
  Math.min(inner[2], outer[2]),
  Math.min(inner[3], outer[3]),
];

/**
 * An eye position of 0.5 already gives 1 across, and 0.75 up or down.
 */
const GRID_GAIN = { x: 2, y: 1.5 };
const GRID_HOLD = 0.15;
const STEP_MS = 70;

class DrawnIrises implements Irises {
  readonly box: FaceBox;
  private cell: IrisCell;
  /**
   * The frame that fades out. It stays set afterwards, but isn't painted once `mix` is 1.
   */
  private from: IrisCell | undefined;
  private steppedAt = Number.NEGATIVE_INFINITY;
  private mix = 1;

  constructor(
    private readonly grid: IrisGrid,
    private readonly images: FaceImageCache,
  ) {
    this.box = grid.box;
    this.cell = irisCell(grid, 0, 0);
  }

  follow(eye: Point, now: number): boolean {
    // The old cell and mix are kept here for the comparison at the end.
    const { grid, cell, mix } = this;
    const next = irisCell(grid, eye.x * GRID_GAIN.x, eye.y * GRID_GAIN.y, cell, GRID_HOLD);
    if (next[0] !== cell[0] || next[1] !== cell[1]) {
      // In the first half of a fade, the older frame is still the more visible one, so it remains
      // the start of the new fade.
      if (mix >= 0.5) this.from = cell;
      this.cell = next;
      this.steppedAt = now;
    }
    // Eases in and out: 17.5 ms after a step, `u` is 0.25 and the mix about 0.16. Before the first
    // step, the infinite time gives 1.
    const u = Math.min(1, (now - this.steppedAt) / STEP_MS);
    this.mix = u * u * (3 - 2 * u);
    return this.mix !== mix || this.cell !== cell;
  }

  paint(brush: Brush, base: string): void {
    // The old frame is painted fully and the new one over it. If both were translucent, the base
    // would shine through.
    if (this.from && this.mix < 1) this.paintFrame(brush, base, this.from, 1);
    this.paintFrame(brush, base, this.cell, this.from ? this.mix : 1);
  }

  paintHalf(brush: Brush): void {
    // Only the column counts, so looking up or down changes nothing below half-shut lids.
    const file = irisHalfAt(this.grid, this.cell[0]);
    const image = file && this.images.get(file);
    if (image) brush.drawImage(image, this.box[0], this.box[1]);
  }

  /** Paints one frame. If it is missing, the base picture already looks that way. */
  private paintFrame(brush: Brush, base: string, [column, row]: IrisCell, alpha: number): void {
    const file = irisFrameAt(this.grid, column, row);
    const image = this.images.get(file ?? base);
    if (!image) return;
    const [left, top, right, bottom] = this.box;
    const part = [left, top, right - left, bottom - top] as const;
    brush.globalAlpha = alpha;
    // A frame is placed at the corner of the box, while the base covers the whole face, so the
    // same part of it is copied back in place.
    if (file) brush.drawImage(image, left, top);
    else brush.drawImage(image, ...part, ...part);
    brush.globalAlpha = 1;
  }
}
