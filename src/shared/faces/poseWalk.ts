import { DEFAULT_POSE } from './pack';

export const POSE_GAP_MIN_MS = 4000;
export const POSE_GAP_MAX_MS = 10_000;

/** The next poses for each pose. A head turns step by step, and tilts only from the middle. */
export const POSE_NEIGHBORS: ReadonlyMap<string, readonly string[]> = new Map([
  ['c', ['l1', 'r1', 'tl', 'tr']],
  ['l1', ['c', 'l2']],
  ['l2', ['l1']],
  ['r1', ['c', 'r2']],
  ['r2', ['r1']],
  ['tl', ['c']],
  ['tr', ['c']],
]);

const WEIGHTS = new Map([
  ['c', 1.6],
  ['l2', 0.45],
  ['r2', 0.45],
  ['tl', 0.6],
  ['tr', 0.6],
]);
/** How far beside the face the pointer must be before the head follows it. */
const ASIDE = 0.2;

/** Returns the next pose. `cursorX` is negative if the pointer is left of the face. */
export function nextPose(
  current: string,
  available: readonly string[],
  cursorX: number | null,
  rand = Math.random,
): string {
  const options = (POSE_NEIGHBORS.get(current) ?? [DEFAULT_POSE]).filter((pose) =>
    available.includes(pose),
  );
  if (options.length === 0) return available.includes(DEFAULT_POSE) ? DEFAULT_POSE : current;
  const weighed = [
    [current, current === DEFAULT_POSE ? 1.2 : 0.5] as const,
    ...options.map((pose) => [pose, (WEIGHTS.get(pose) ?? 1) * pull(pose, cursorX)] as const),
  ];
  let left = rand() * weighed.reduce((sum, [, weight]) => sum + weight, 0);
  for (const [pose, weight] of weighed) {
    left -= weight;
    if (left <= 0) return pose;
  }
  return current;
}

function pull(pose: string, cursorX: number | null): number {
  if (cursorX === null) return 1;
  if (pose === DEFAULT_POSE) return Math.abs(cursorX) < ASIDE ? 2 : 1;
  const towards = /^(l|tl$)/.test(pose) ? -cursorX : cursorX;
  if (towards > ASIDE) return 3;
  return towards < -ASIDE ? 0.25 : 1;
}

export const nextPoseDelay = (rand = Math.random) =>
  POSE_GAP_MIN_MS + rand() * (POSE_GAP_MAX_MS - POSE_GAP_MIN_MS);
