import { readWav } from './wav';

/** Sounds are compared in steps of this length. */
const STEP_S = 0.02;
/** The pitches by which speech is told apart, in Hertz. */
const PITCHES = [300, 600, 1000, 1700, 2600, 3600];
const SHORTEST_STEPS = 10;

/** For each step, how loud each pitch is. */
type Sound = number[][];

/**
 * Plays a recogniser for the sentences that tests have it know. A microphone cuts and changes what it
 * hears, so a sentence is told by how its pitches rise and fall.
 */
export class Recordings {
  private readonly known: { text: string; sound: Sound }[] = [];

  /** How alike two sounds have to be, up to 1. */
  constructor(private readonly likeness = 0.6) {}

  /** `wav` says `text`. */
  add(wav: Uint8Array, text: string): void {
    this.known.push({ text, sound: soundOf(wav) });
  }

  get isEmpty(): boolean {
    return this.known.length === 0;
  }

  /** What an utterance says; empty for what it doesn't know. */
  recognise(wav: Uint8Array): string {
    const heard = soundOf(wav);
    const likely = this.known
      .map(({ text, sound }) => ({ text, likeness: bestLikeness(heard, sound) }))
      .sort((a, b) => b.likeness - a.likeness)[0];
    return likely && likely.likeness >= this.likeness ? likely.text : '';
  }
}

/** Without the silence around it. */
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

/** The likeness where the shorter fits best into the longer. */
function bestLikeness(a: Sound, b: Sound): number {
  const [short, long] = a.length < b.length ? [a, b] : [b, a];
  // A word that happens to fit somewhere is not the sentence.
  if (short.length < Math.max(SHORTEST_STEPS, long.length * 0.6)) return 0;
  const places = Array.from({ length: long.length - short.length + 1 }, (_, at) =>
    correlation(changesIn(short), changesIn(long.slice(at, at + short.length))),
  );
  return Math.max(...places);
}

/** How each pitch differs from its mean, one step after the other. */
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
