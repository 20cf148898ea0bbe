const COLD_S = 0.25;
const WARM_UP_S = 0.2;
const MIN_LEAD_S = 0.02;
const POLL_MS = 25;
const HEALTHY_POLLS = 4;
const STEADY_WITHIN_MS = 1500;
/** Longer than any sound that plays without `keepAwake`. */
const SUSPEND_AFTER_MS = 4000;

let context: AudioContext | undefined;
/** When the context last resumed, by its own clock, which stops while it is suspended. */
let resumedAt = 0;
let holders = 0;
let suspendTimer: ReturnType<typeof setTimeout> | undefined;

/**
 * Returns the page's only audio context, and resumes it for a few seconds. `undefined` on machines
 * without sound.
 */
export function sharedContext(): AudioContext | undefined {
  if (!context || context.state === 'closed') {
    try {
      context = new AudioContext();
      resumedAt = 0;
    } catch {
      return undefined;
    }
  }
  if (context.state === 'suspended') {
    resumedAt = context.currentTime;
    void context.resume().catch(() => {});
  }
  suspendLater();
  return context;
}

/** Keeps the context running until the returned function is called. */
export function keepAwake(): () => void {
  holders++;
  sharedContext();
  return () => {
    holders--;
    suspendLater();
  };
}

/**
 * Suspends an unused context: a running one keeps the system's audio active and old clips in
 * memory.
 */
function suspendLater(): void {
  clearTimeout(suspendTimer);
  if (holders > 0) return;
  suspendTimer = setTimeout(() => void context?.suspend().catch(() => {}), SUSPEND_AFTER_MS);
}

/** Returns when to start a sound so that its beginning isn't cut off. */
export function startTime({ currentTime, baseLatency }: BaseAudioContext & AudioContext): number {
  if (currentTime < resumedAt + COLD_S) return currentTime + WARM_UP_S;
  const latency = Number.isFinite(baseLatency) ? baseLatency : 0;
  return currentTime + Math.max(MIN_LEAD_S, 2 * latency);
}

/** Calls back once the context's clock runs steadily, or after 1.5 seconds. It may start slowly. */
export function whenSteady(context: AudioContext, callback: () => void): void {
  const startedAt = performance.now();
  let last = { wall: startedAt, audio: context.currentTime };
  let healthy = 0;
  const timer = setInterval(() => {
    const now = { wall: performance.now(), audio: context.currentTime };
    const elapsed = (now.wall - last.wall) / 1000;
    healthy = elapsed > 0 && (now.audio - last.audio) / elapsed > 0.5 ? healthy + 1 : 0;
    last = now;
    if (healthy < HEALTHY_POLLS && now.wall - startedAt <= STEADY_WITHIN_MS) return;
    clearInterval(timer);
    callback();
  }, POLL_MS);
}
