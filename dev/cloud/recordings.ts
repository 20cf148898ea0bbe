import { readWav } from './wav';

/** Loudness is compared in steps of this length. */
const STEP_S = 0.02;
const LIKENESS = 0.7;
const SHORTEST_STEPS = 10;

interface Recording {
  text: string;
  loudness: number[];
}

/**
 * Plays a recogniser for the sentences that tests have it know. A microphone changes and cuts what it
 * hears, so a sentence is told by how its loudness rises and falls.
 */
export class Recordings {
  private readonly known: Recording[] = [];

  /** `wav` says `text`. */
  add(wav: Uint8Array, text: string): void {
    this.known.push({ text, loudness: loudnessOf(wav) });
  }

  get isEmpty(): boolean {
    return this.known.length === 0;
  }

  /** What an utterance says; empty for what nobody has said before. */
  recognise(wav: Uint8Array): string {
    const heard = loudnessOf(wav);
    const likely = this.known
      .map(({ text, loudness }) => ({ text, likeness: bestLikeness(heard, loudness) }))
      .sort((a, b) => b.likeness - a.likeness)[0];
    return likely && likely.likeness >= LIKENESS ? likely.text : '';
  }
}

/** Without the silence around it. */
function loudnessOf(wav: Uint8Array): number[] {
  const { samples, sampleRate } = readWav(wav);
  const step = Math.round(sampleRate * STEP_S);
  const steps = Array.from({ length: Math.floor(samples.length / step) }, (_, i) => {
    const piece = samples.subarray(i * step, (i + 1) * step);
    return Math.sqrt(piece.reduce((sum, sample) => sum + sample * sample, 0) / step);
  });
  const audible = Math.max(...steps, 0) / 20;
  const first = steps.findIndex((loudness) => loudness > audible);
  const last = steps.findLastIndex((loudness) => loudness > audible);
  return first < 0 ? [] : steps.slice(first, last + 1);
}

/** The likeness where the shorter fits best into the longer. */
function bestLikeness(a: number[], b: number[]): number {
  const [short, long] = a.length < b.length ? [a, b] : [b, a];
  // A word that happens to fit somewhere is not the sentence.
  if (short.length < Math.max(SHORTEST_STEPS, long.length / 2)) return 0;
  const places = Array.from({ length: long.length - short.length + 1 }, (_, at) =>
    correlation(short, long.slice(at, at + short.length)),
  );
  return Math.max(...places);
}

function correlation(a: number[], b: number[]): number {
  const mean = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / values.length;
  const [meanA, meanB] = [mean(a), mean(b)];
  let [both, onlyA, onlyB] = [0, 0, 0];
  for (const [i, value] of a.entries()) {
    const [offA, offB] = [value - meanA, (b[i] ?? 0) - meanB];
    both += offA * offB;
    onlyA += offA * offA;
    onlyB += offB * offB;
  }
  return both / (Math.sqrt(onlyA * onlyB) || 1);
}
