import { packPalette, resolveExpression } from './palette';
import { FACE_NEUTRAL } from './vocabulary';

/** Left, top, right and bottom, in pixels of the pack's canvas. */
export type FaceBox = readonly [number, number, number, number];

interface FacePatch {
  src: string;
  box: FaceBox;
}

export interface FacePose {
  /** The whole picture, with open eyes and the mouth at rest. */
  base: string;
  eyes?: { box: FaceBox; half?: string; closed?: string };
  mouth?: { box: FaceBox; aa?: string; ii?: string; uu?: string; ee?: string; oo?: string };
  /** Pictures of the eyes for each direction. Unchecked, as is `iris_layer`. */
  iris?: unknown;
  /** Irises that move separately. */
  iris_layer?: unknown;
}

interface PackExpression {
  poses: Record<string, FacePose>;
  blink?: boolean;
  overlays?: string[];
}

/** The "facepack.json" of a pack. Missing parts are replaced by the first ones that exist. */
export interface FacepackManifest {
  format: 'kez-facepack';
  version: 1;
  character: string;
  canvas: readonly [number, number];
  expressions: Record<string, PackExpression>;
  default_expression?: string;
  default_pose?: string;
  anchor?: { face?: readonly number[] };
  overlays?: Record<string, Record<string, FacePatch>>;
  palette?: string[];
  aliases?: Record<string, string>;
  /** Credits for the drawings. */
  attribution?: string[];
  /** The size of all files. */
  bytes?: number;
}

/** The packs in the folder of a development run. */
export interface FacepackInfo {
  enabled: boolean;
  packs: { id: string; character: string; bytes: number; attribution: string[] }[];
  /** Where the preview loads other packs from. */
  baseUrl: string | null;
}

/** A change of expression while a companion speaks or writes. */
export interface FaceCue {
  characterId: string;
  expression: string;
  at: 'start' | 'end';
  /** The line that it belongs to, if any. */
  text?: string;
  messageId?: string;
}

export const DEFAULT_POSE = 'c';

/** Returns the first of these keys that exists, or else the record's first key. */
const keyOf = (record: object, ...wished: (string | undefined)[]) =>
  wished.find((key) => key !== undefined && Object.hasOwn(record, key)) ?? Object.keys(record)[0];

export const resolveExpressionName = (pack: FacepackManifest, name: string) =>
  keyOf(pack.expressions, name, pack.default_expression, FACE_NEUTRAL);

export const resolvePoseName = (expression: PackExpression, pack: FacepackManifest, pose: string) =>
  keyOf(expression.poses, pose, pack.default_pose, DEFAULT_POSE);

export function expressionOf(pack: FacepackManifest, name: string): PackExpression | undefined {
  const key = resolveExpressionName(pack, name);
  return key === undefined ? undefined : pack.expressions[key];
}

/** Returns the poses of an expression, the default one first. */
export function posesOf(pack: FacepackManifest, expression: string): string[] {
  const poses = Object.keys(expressionOf(pack, expression)?.poses ?? {});
  const first = pack.default_pose ?? DEFAULT_POSE;
  return poses.includes(first) ? [first, ...poses.filter((pose) => pose !== first)] : poses;
}

export const expressionBlinks = (pack: FacepackManifest, expression: string) =>
  expressionOf(pack, expression)?.blink !== false;

/** Returns the pack's expression for a word; `undefined` if it has none. */
export function cueExpression(pack: FacepackManifest, word: string): string | undefined {
  const palette = packPalette(pack);
  return palette && resolveExpression(word, palette);
}
