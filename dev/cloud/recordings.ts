import { readWav } from './wav';

/** The length of the steps in which sounds are compared. */
const STEP_S = 0.02;
/** The frequencies that are compared, in hertz. */
const PITCHES = [300, 600, 1000, 1700, 2600, 3600];
const SHORTEST_STEPS = 10;

/** The strength of each frequency in each step. */
type Sound = number[][];

/**
 * A stand-in for a speech recogniser, which knows only the sentences that tests add. It compares
 * how their frequencies change, because a microphone cuts and distorts sound.
 */
export class Recordings {
  private readonly known: { text: string; sound: Sound }[] = [];

  /** `likeness` is how similar two sounds must be, at most 1. */
  constructor(private readonly likeness = 0.6) {}

  /** Adds a recording of `text`. */
  add(wav: Uint8Array, text: string): void {
    this.known.push({ text, sound: soundOf(wav) });
  }

  /** Returns the text of a recording, or an empty one if it is unknown. */
  recognise(wav: Uint8Array): string {
    const utterance = soundOf(wav);
    const likely = this.known
      .map(({ text, sound }) => ({ text, likeness: bestLikeness(utterance, sound) }))
      .sort((a, b) => b.likeness - a.likeness)[0];
    return likely && likely.likeness >= this.likeness ? likely.text : '';
  }
}

/** Analyses a recording without the silence around it. */
function soundOf(wav: Uint8Array): Sound {
  const { samples, sampleRate } = readWav(wav);
  const length = Math.round(sampleRate * STEP_S);
  const steps = Array.from({ length: Math.floor(samples.length / length) }, (_, i) => {
    const step = samples.subarray(i * length, (i + 1) * length);
    return PITCHES.map((pitch) => strengthOf(step, pitch / sampleRate));
  });
  const loudness = steps.map((step) => Math.max(...step));
  const audible = Math.max(...loudness, 0) / 20;
  const first = loudness.findIndex((loud) => loud > audible);
  return first < 0 ? [] : steps.slice(first, loudness.findLastIndex((loud) => loud > audible) + 1);
}

function strengthOf(step: Float32Array, turnsPerSample: number): number {
  let [real, imaginary] = [0, 0];
  for (const [i, sample] of step.entries()) {
    real += sample * Math.cos(2 * Math.PI * turnsPerSample * i);
    imaginary += sample * Math.sin(2 * Math.PI * turnsPerSample * i);
  }
  return Math.hypot(real, imaginary) / step.length;
}

/** Returns the similarity at the place where the shorter sound fits best into the longer one. */
function bestLikeness(a: Sound, b: Sound): number {
  const [short, long] = a.length < b.length ? [a, b] : [b, a];
  // A single word that fits somewhere isn't the sentence.
  if (short.length < Math.max(SHORTEST_STEPS, long.length * 0.6)) return 0;
  const places = Array.from({ length: long.length - short.length + 1 }, (_, at) =>
    correlation(changesIn(short), changesIn(long.slice(at, at + short.length))),
  );
  return Math.max(...places);
}

/** Returns how each frequency differs from its average, for all steps. */
function changesIn(sound: Sound): number[] {
  const means = PITCHES.map((_, i) => {
    return sound.reduce((sum, step) => sum + (step[i] ?? 0), 0) / sound.length;
  });
  return sound.flatMap((step) => step.map((strength, i) => strength - (means[i] ?? 0)));
}

function correlation(a: number[], b: number[]): number {
  const product = (x: number[], y: number[]) =>
    x.reduce((sum, value, i) => sum + value * (y[i] ?? 0), 0);
  return product(a, b) / (Math.sqrt(product(a, a) * product(b, b)) || 1);
}
