import type { EyeState } from './blink';
import type { Viseme } from './mouth';
import {
  DEFAULT_POSE,
  expressionBlinks,
  expressionOf,
  type FaceBox,
  type FacePose,
  type FacepackManifest,
  resolvePoseName,
} from './pack';

export interface FaceState {
  expression: string;
  pose: string;
  eye: EyeState;
  viseme: Viseme;
  overlays?: boolean;
}

export interface FaceLayer {
  src: string;
  x: number;
  y: number;
  kind: 'base' | 'eyes' | 'mouth' | 'overlay';
}

const MOUTHS = ['aa', 'ii', 'uu', 'ee', 'oo'] as const;

/** Returns an expression's pictures for a pose, or for the pose that replaces it. */
export function poseOf(
  pack: FacepackManifest,
  expression: string,
  pose: string,
): FacePose | undefined {
  const drawn = expressionOf(pack, expression);
  const name = drawn && resolvePoseName(drawn, pack, pose);
  return name === undefined ? undefined : drawn?.poses[name];
}

/** Returns the pictures of a face, from the lowest to the highest. */
export function layersFor(pack: FacepackManifest, state: FaceState): FaceLayer[] {
  const { expression, eye, viseme } = state;
  const pose = poseOf(pack, expression, state.pose);
  if (!pose) return [];
  const patch = (kind: FaceLayer['kind'], src?: string, box?: FaceBox): FaceLayer[] =>
    src && box ? [{ src, x: box[0], y: box[1], kind }] : [];
  const lids = eye !== 'open' && expressionBlinks(pack, expression) ? pose.eyes?.[eye] : undefined;
  const mouth = viseme === 'rest' ? undefined : pose.mouth?.[viseme];
  const overlays = state.overlays === false ? [] : overlaysOf(pack, expression, state.pose);
  return [
    { src: pose.base, x: 0, y: 0, kind: 'base' },
    ...patch('eyes', lids, pose.eyes?.box),
    ...patch('mouth', mouth, pose.mouth?.box),
    ...overlays.flatMap(({ src, box }) => patch('overlay', src, box)),
  ];
}

function overlaysOf(pack: FacepackManifest, expression: string, pose: string) {
  const drawn = expressionOf(pack, expression);
  const name = (drawn && resolvePoseName(drawn, pack, pose)) ?? DEFAULT_POSE;
  return (drawn?.overlays ?? []).flatMap((overlay) => {
    const patches = pack.overlays?.[overlay];
    return patches?.[name] ?? patches?.[DEFAULT_POSE] ?? [];
  });
}

/** Returns all pictures that an expression may need in a pose, without the irises. */
export function filesFor(pack: FacepackManifest, expression: string, pose: string): string[] {
  const drawn = poseOf(pack, expression, pose);
  if (!drawn) return [];
  const { base, eyes, mouth } = drawn;
  const lids = expressionBlinks(pack, expression) ? [eyes?.half, eyes?.closed] : [];
  const mouths = MOUTHS.map((shape) => mouth?.[shape]);
  const overlays = overlaysOf(pack, expression, pose).map(({ src }) => src);
  return [base, ...lids, ...mouths, ...overlays].filter((file) => file !== undefined);
}
