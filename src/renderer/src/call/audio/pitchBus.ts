import { keepAwake, sharedContext, whenSteady } from './context';

const BLOCK_MS = 50;
const BUILD_WITHIN_MS = 10_000;
const POLL_MS = 50;

/** What plays a clip higher or lower at its own speed. */
interface Shifter extends AudioNode {
  configure(settings: { blockMs: number }): unknown;
  schedule(change: { semitones: number; formantCompensation: boolean }): unknown;
  start(): unknown;
}

export interface PitchBus {
  /** Leads an element's sound through the shifter. Gives what undoes it, or nothing if it plays as it is. */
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
  // It never answers where the page may not run its code.
  const late = new Promise<never>((_, reject) => {
    setTimeout(() => reject(new Error('it took too long to load')), BUILD_WITHIN_MS);
  });
  const node: Shifter = await Promise.race([Stretch(context), late]);
  node.configure({ blockMs: BLOCK_MS });
  node.connect(context.destination);
  // Without any input it would go on working out a sound from nothing. It knows silence, and rests.
  const silence = new ConstantSourceNode(context, { offset: 0 });
  silence.connect(node);
  silence.start();
  node.start();
  return node;
}

/** Gets the shifter ready, which takes a moment. */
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

/** Whether the shifter is there in time. */
export function whenReady(timeoutMs = 1500): Promise<boolean> {
  warm();
  const until = performance.now() + timeoutMs;
  return new Promise((resolve) => {
    const look = () => {
      if (ready() || performance.now() >= until) resolve(ready());
      else setTimeout(look, POLL_MS);
    };
    look();
  });
}

/** Where an element's sound comes from, once it has been led through the shifter. */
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
