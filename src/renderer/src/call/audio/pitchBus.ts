import { keepAwake, sharedContext, whenSteady } from './context';

const BLOCK_MS = 50;
const BUILD_TIMEOUT_MS = 10_000;
const POLL_MS = 50;

/** Changes the pitch of a clip without changing its speed. */
interface Shifter extends AudioNode {
  configure(settings: { blockMs: number }): unknown;
  schedule(change: { semitones: number; formantCompensation: boolean }): unknown;
  start(): unknown;
}

export interface PitchBus {
  /**
   * Routes an element's sound through the shifter. Returns a function that undoes it, or
   * `undefined` if the sound needs no change.
   */
  attach(element: HTMLMediaElement, rate: number): (() => void) | undefined;
}

let shifter: Shifter | undefined;
let isBuilding = false;
let scheduledRate = 1;
const sources = new WeakMap<HTMLMediaElement, MediaElementAudioSourceNode>();

const semitonesFromRate = (rate: number) => 12 * Math.log2(rate);

async function build(context: AudioContext): Promise<Shifter> {
  const [{ default: Stretch }, { default: moduleUrl }] = await Promise.all([
    import('signalsmith-stretch'),
    import('signalsmith-stretch?url'),
  ]);
  Stretch.moduleUrl = moduleUrl;
  // The promise never settles if the page may not run its code.
  const timeout = new Promise<never>((_, reject) => {
    setTimeout(() => reject(new Error('it took too long to load')), BUILD_TIMEOUT_MS);
  });
  const node: Shifter = await Promise.race([Stretch(context), timeout]);
  node.configure({ blockMs: BLOCK_MS });
  node.connect(context.destination);
  // Without any input, the node keeps computing. A silent source lets it rest.
  const silence = new ConstantSourceNode(context, { offset: 0 });
  silence.connect(node);
  silence.start();
  node.start();
  return node;
}

/** Loads the shifter in the background. */
export function warm(): void {
  const context = sharedContext();
  if (shifter || isBuilding || !context) return;
  isBuilding = true;
  whenSteady(context, () => {
    void build(context)
      .then((built) => {
        shifter = built;
      })
      .catch((error) =>
        console.warn('[kez/voice] pitch shifter unavailable, speech plays unshifted', error),
      )
      .finally(() => {
        isBuilding = false;
      });
  });
}

export const ready = () => shifter !== undefined;

/** Loads the shifter, and returns whether it was ready in time. */
export function whenReady(timeoutMs = 1500): Promise<boolean> {
  warm();
  const deadline = performance.now() + timeoutMs;
  return new Promise((resolve) => {
    const check = () => {
      if (ready() || performance.now() >= deadline) resolve(ready());
      else setTimeout(check, POLL_MS);
    };
    check();
  });
}

/** Returns an element's audio source if it goes through the shifter. */
export const pitchSourceFor = (element: HTMLMediaElement) => sources.get(element);

export const sharedPitchBus: PitchBus = {
  attach(element, rate) {
    const context = sharedContext();
    if (!context || !shifter || rate === 1 || sources.has(element)) return undefined;
    let source: MediaElementAudioSourceNode;
    try {
      source = context.createMediaElementSource(element);
    } catch (error) {
      console.warn('[kez/voice] could not route clip through the pitch shifter', error);
      return undefined;
    }
    sources.set(element, source);
    if (rate !== scheduledRate) {
      shifter.schedule({ semitones: semitonesFromRate(rate), formantCompensation: false });
      scheduledRate = rate;
    }
    source.connect(shifter);
    const release = keepAwake();
    return () => {
      release();
      source.disconnect();
      sources.delete(element);
    };
  },
};
