import { isRecord } from '../json';
import { poseOf } from './layers';
import { expressionBlinks, type FaceBox, type FacepackManifest } from './pack';
import { isSafePackPath } from './packPath';

type Frame = string | null;

/**
 * Pictures of the eyes looking in different directions: a row for each `y`, with a picture for each
 * `x`.
 */
export interface IrisGrid {
  box: FaceBox;
  x: readonly number[];
  y: readonly number[];
  /** `null` if the base picture already looks that way. */
  frames: readonly (readonly Frame[])[];
  half?: readonly Frame[];
}

type Offset = readonly [number, number] | null;

/** Irises that move behind the whites of the eyes. */
export interface IrisLayer {
  box: FaceBox;
  x: readonly number[];
  y: readonly number[];
  sprite: string;
  empty: string;
  clip: string;
  eyes: readonly { rect: FaceBox; d: readonly (readonly Offset[])[] }[];
  half?: { empty: string; clip: string };
}

/** The furthest direction that is used from a grid. */
export const IRIS_MAX = 0.5;

const areNumbers = (value: unknown): value is number[] =>
  Array.isArray(value) && value.every(Number.isFinite);

export const isBox = (value: unknown): value is FaceBox => {
  if (!areNumbers(value) || value.length !== 4) return false;
  const [x0 = 0, y0 = 0, x1 = 0, y1 = 0] = value;
  return x1 > x0 && y1 > y0;
};

export const isAscending = (value: unknown): value is number[] =>
  areNumbers(value) &&
  value.length >= 2 &&
  value.every((it, i) => i === 0 || it > Number(value[i - 1]));

const isFileOrNull = (value: unknown): value is Frame => value === null || isSafePackPath(value);
const isOffset = (value: unknown): value is Offset =>
  value === null || (areNumbers(value) && value.length === 2);

const isRow = <T>(
  value: unknown,
  length: number,
  isCell: (cell: unknown) => cell is T,
): value is T[] => Array.isArray(value) && value.length === length && value.every(isCell);
const isTable = <T>(
  value: unknown,
  { x, y }: { x: readonly number[]; y: readonly number[] },
  isCell: (cell: unknown) => cell is T,
): value is T[][] =>
  Array.isArray(value) &&
  value.length === y.length &&
  value.every((row) => isRow(row, x.length, isCell));

const blinkingPose = (pack: FacepackManifest, expression: string, pose: string) =>
  expressionBlinks(pack, expression) ? poseOf(pack, expression, pose) : undefined;

/** Returns an expression's grid of eyes; `undefined` if it is missing or damaged. */
export function irisOf(
  pack: FacepackManifest,
  expression: string,
  pose: string,
): IrisGrid | undefined {
  const iris = blinkingPose(pack, expression, pose)?.iris;
  if (!isRecord(iris)) return undefined;
  const { box, x, y, frames, half } = iris;
  if (!Array.isArray(box) || box.length !== 4 || !isAscending(x) || !isAscending(y))
    return undefined;
  if (!isTable(frames, { x, y }, isFileOrNull)) return undefined;
  const grid = { box: box as unknown as FaceBox, x, y, frames };
  return isRow(half, x.length, isFileOrNull) ? { ...grid, half } : grid;
}

export function irisLayerOf(
  pack: FacepackManifest,
  expression: string,
  pose: string,
): IrisLayer | undefined {
  const layer = blinkingPose(pack, expression, pose)?.iris_layer;
  if (!isRecord(layer)) return undefined;
  const { box, x, y, sprite, empty, clip, eyes, half } = layer;
  if (!isBox(box) || !isAscending(x) || !isAscending(y)) return undefined;
  if (!isSafePackPath(sprite) || !isSafePackPath(empty) || !isSafePackPath(clip)) return undefined;
  const isEye = (eye: unknown): eye is IrisLayer['eyes'][number] =>
    isRecord(eye) && isBox(eye.rect) && isTable(eye.d, { x, y }, isOffset);
  if (!Array.isArray(eyes) || eyes.length === 0 || !eyes.every(isEye)) return undefined;
  const found = { box, x, y, sprite, empty, clip, eyes };
  if (!isRecord(half) || !isSafePackPath(half.empty) || !isSafePackPath(half.clip)) return found;
  return { ...found, half: { empty: half.empty, clip: half.clip } };
}

export const irisLayerFiles = ({ sprite, empty, clip, half }: IrisLayer): string[] => [
  sprite,
  empty,
  clip,
  ...(half ? [half.empty, half.clip] : []),
];

/** Returns the files of the irises: the layer's, or else the grid's. */
export function irisFiles(pack: FacepackManifest, expression: string, pose: string): string[] {
  const layer = irisLayerOf(pack, expression, pose);
  if (layer) return irisLayerFiles(layer);
  const grid = irisOf(pack, expression, pose);
  return [...(grid?.frames.flat() ?? []), ...(grid?.half ?? [])].filter((file) => file !== null);
}

const within = <T>(list: readonly T[], index: number) =>
  list[Math.min(Math.max(index, 0), list.length - 1)];

export const irisFrameAt = ({ frames }: IrisGrid, column: number, row: number): Frame =>
  within(within(frames, row) ?? [], column) ?? null;

export const irisHalfAt = ({ half = [] }: IrisGrid, column: number): Frame =>
  within(half, column) ?? null;

/** A column and a row. */
export type IrisCell = readonly [number, number];

/**
 * Returns the cell that looks at a point. It keeps the current one until another is nearer by
 * `hold`.
 */
export const irisCell = (
  grid: Pick<IrisGrid, 'x' | 'y'>,
  x: number,
  y: number,
  current?: IrisCell | null,
  hold = 0.1,
  max = IRIS_MAX,
): IrisCell => [
  cellOn(grid.x, x, current?.[0], hold, max),
  cellOn(grid.y, y, current?.[1], hold, max),
];

function cellOn(
  axis: readonly number[],
  wanted: number,
  current: number | undefined,
  hold: number,
  max: number,
): number {
  const nearest = (value: number, among: readonly number[]) =>
    among.reduce(
      (best, i) => (distance(i, value) < distance(best, value) ? i : best),
      among[0] ?? 0,
    );
  const distance = (i: number, value: number) => Math.abs((axis[i] ?? 0) - value);
  const all = [...axis.keys()];
  const near = all.filter((i) => distance(i, 0) <= max + 1e-9);
  const allowed = near.length > 0 ? near : [nearest(0, all)];
  const ends = [axis[allowed[0] ?? 0] ?? 0, axis[allowed.at(-1) ?? 0] ?? 0] as const;
  const value = Math.min(Math.max(wanted, ends[0]), ends[1]);
  const best = nearest(value, allowed);
  if (current === undefined || !allowed.includes(current)) return best;
  const margin = hold * distance(best, axis[current] ?? 0);
  return distance(current, value) > distance(best, value) + margin ? best : current;
}
