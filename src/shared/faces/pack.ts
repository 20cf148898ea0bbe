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
  /** Pictures of the eyes for each way to look. Unchecked, as is `iris_layer`. */
  iris?: unknown;
  /** Irises that move by themselves. */
  iris_layer?: unknown;
}

interface PackExpression {
  poses: Record<string, FacePose>;
  blink?: boolean;
  overlays?: string[];
}

/** The "facepack.json" of a pack. What is missing falls back in the order of its keys. */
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
  /** Whom the drawings are owed to. */
  attribution?: string[];
  /** The size of all its files. */
  bytes?: number;
}

/** The packs in the folder of a development run. */
export interface FacepackInfo {
  enabled: boolean;
  packs: { id: string; character: string; bytes: number; attribution: string[] }[];
  /** Where the preview finds packs that are served instead. */
  baseUrl: string | null;
}

/** A face that a companion makes at some point of what she says. */
export interface FaceCue {
  characterId: string;
  expression: string;
  at: 'start' | 'end';
  /** The line that it goes with, if any. */
  text?: string;
  messageId?: string;
}

export const DEFAULT_POSE = 'c';

/** The first of the wished keys that is there, or else the first there is. */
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

/** The poses that an expression was drawn in, the usual one first. */
export function posesOf(pack: FacepackManifest, expression: string): string[] {
  const poses = Object.keys(expressionOf(pack, expression)?.poses ?? {});
  const usual = pack.default_pose ?? DEFAULT_POSE;
  return poses.includes(usual) ? [usual, ...poses.filter((pose) => pose !== usual)] : poses;
}

export const expressionBlinks = (pack: FacepackManifest, expression: string) =>
  expressionOf(pack, expression)?.blink !== false;

/** The face that a pack makes at a word, if it has one for it. */
export function cueExpression(pack: FacepackManifest, word: string): string | undefined {
  const palette = packPalette(pack);
  return palette && resolveExpression(word, palette);
}
