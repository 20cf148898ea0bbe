const FRESH_MS = 5000;
/** Nobody remembers what the screen showed before that. */
const REMEMBERED_MS = 9000;
const OTHER_SCENE = 0.35;

/** Whether what a companion says of the screen no longer fits it. */
function staleLineVerdict(ageMs: number, sceneChange: number | null): boolean {
  if (ageMs < FRESH_MS) return false;
  return sceneChange === null ? ageMs >= REMEMBERED_MS : sceneChange >= OTHER_SCENE;
}

interface Scene {
  /** How much the picture has changed since, from 0 to 1; null when nobody can tell. */
  sceneChangeSince(at: number): number | null;
  now?: () => number;
  log?: (line: string) => void;
}

/** Asks of a line about the screen, when it comes and when its turn has come, whether it is too late. */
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
