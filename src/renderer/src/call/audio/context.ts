const COLD_S = 0.25;
const WARM_UP_S = 0.2;
const LEAST_LEAD_S = 0.02;
const POLL_MS = 25;
const HEALTHY_POLLS = 4;
const STEADY_WITHIN_MS = 1500;
/** Long enough for any sound that nobody holds it awake for. */
const REST_AFTER_MS = 4000;

let context: AudioContext | undefined;
/** When it began to run, by its own clock, which stands still while it rests. */
let wokenAt = 0;
let holders = 0;
let rest: ReturnType<typeof setTimeout> | undefined;

/** The page's one audio context, awake for a few seconds; none where the machine has no sound. */
export function sharedContext(): AudioContext | undefined {
  if (!context || context.state === 'closed') {
    try {
      context = new AudioContext();
      wokenAt = 0;
    } catch {
      return undefined;
    }
  }
  if (context.state === 'suspended') {
    wokenAt = context.currentTime;
    void context.resume().catch(() => {});
  }
  restSoon();
  return context;
}

/** Keeps the context awake until what it gives is called. */
export function keepAwake(): () => void {
  holders++;
  sharedContext();
  return () => {
    holders--;
    restSoon();
  };
}

/**
 * While it runs, the system's sound does too, however silent, and the browser keeps every clip that
 * was led through it.
 */
function restSoon(): void {
  clearTimeout(rest);
  if (holders > 0) return;
  rest = setTimeout(() => void context?.suspend().catch(() => {}), REST_AFTER_MS);
}

/** When a sound that is scheduled now should begin, so that nothing of it is cut off. */
export function startTime({ currentTime, baseLatency }: BaseAudioContext & AudioContext): number {
  if (currentTime < wokenAt + COLD_S) return currentTime + WARM_UP_S;
  const latency = Number.isFinite(baseLatency) ? baseLatency : 0;
  return currentTime + Math.max(LEAST_LEAD_S, 2 * latency);
}

/** Calls back once the context's clock, which may begin slowly, keeps pace; at the latest after 1.5 s. */
export function whenSteady(context: AudioContext, callback: () => void): void {
  const began = performance.now();
  let last = { wall: began, audio: context.currentTime };
  let healthy = 0;
  const timer = setInterval(() => {
    const now = { wall: performance.now(), audio: context.currentTime };
    const passed = (now.wall - last.wall) / 1000;
    healthy = passed > 0 && (now.audio - last.audio) / passed > 0.5 ? healthy + 1 : 0;
    last = now;
    if (healthy < HEALTHY_POLLS && now.wall - began <= STEADY_WITHIN_MS) return;
    clearInterval(timer);
    callback();
  }, POLL_MS);
}
