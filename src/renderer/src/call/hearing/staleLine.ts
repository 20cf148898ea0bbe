const FRESH_MS = 5000;
/** Without a scene comparison, a line is stale after this time. */
const MAX_AGE_MS = 9000;
const MIN_SCENE_CHANGE = 0.35;

/** Whether a comment on the screen no longer fits the scene. */
function staleLineVerdict(ageMs: number, sceneChange: number | null): boolean {
  if (ageMs < FRESH_MS) return false;
  return sceneChange === null ? ageMs >= MAX_AGE_MS : sceneChange >= MIN_SCENE_CHANGE;
}

interface Scene {
  /** How much the picture has changed since then, from 0 to 1; `null` if unknown. */
  sceneChangeSince(at: number): number | null;
  now?: () => number;
  log?: (line: string) => void;
}

/**
 * Returns a function that tells whether a comment on the screen is too old. Check it when the line
 * arrives and when it is about to play.
 */
export function createStaleGate(
  text: string,
  capturedAt: number,
  { sceneChangeSince, now = Date.now, log = console.info }: Scene,
): (when: 'arrival' | 'playhead') => boolean {
  return (when) => {
    const ageMs = now() - capturedAt;
    const change = sceneChangeSince(capturedAt);
    if (!staleLineVerdict(ageMs, change)) return false;
    const age = (ageMs / 1000).toFixed(1);
    const delta = change?.toFixed(2) ?? 'unknown';
    log(
      `[backseat] stale line dropped at ${when}: ${age}s after its frame, scene change ${delta}: "${text.slice(0, 60)}"`,
    );
    return true;
  };
}
