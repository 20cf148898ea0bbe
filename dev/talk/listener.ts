import { readWav } from '../cloud/wav';
import { recordingOf } from '../driver/microphone';

const STEP_S = 0.02;
/** On a busy machine, sound reaches the service up to this much later. */
const LATE_S = [0, 10] as const;
/** Of two places that sound alike, prefer the earlier one. */
const LATE_COST = 0.03;
const QUIET = 0.004;
/** A recording that is less like the user's sentences is something else, such as an echo. */
const MIN_SCORE = 0.5;

interface Word {
  text: string;
  from: number;
  to: number;
}

interface Sentence {
  seconds: number;
  words: Word[];
  loudness: number[];
}

/**
 * A stand-in for a speech recogniser that understands any part of the user's sentences. It knows
 * when each started, and finds the exact place by comparing loudness.
 */
export class Listener {
  private readonly sentences = new Map<string, Sentence>();
  private readonly spoken: { begun: number; sentence: Sentence }[] = [];

  /** Learns a sentence, which takes a while. */
  learn(text: string): void {
    const { samples, sampleRate } = readWav(recordingOf(text));
    this.sentences.set(text, {
      seconds: samples.length / sampleRate,
      words: wordsIn(text),
      loudness: loudnessOf(samples, sampleRate),
    });
  }

  /** Call this when the user starts a sentence. Returns how many seconds it takes. */
  expect(text: string): number {
    const sentence = this.sentences.get(text);
    if (!sentence) throw new Error(`nobody has learnt "${text}"`);
    this.spoken.push({ begun: Date.now() / 1000, sentence });
    return sentence.seconds;
  }

  /** Returns the words of a recording that ended at `end`, in seconds. */
  recognise(wav: Uint8Array, end: number): string {
    const { samples, sampleRate } = readWav(wav);
    const loudness = loudnessOf(samples, sampleRate);
    if (Math.max(...loudness) < QUIET) return '';
    const length = loudness.length * STEP_S;
    let best = { score: MIN_SCORE, text: '' };
    const begin = end - length;
    for (const { begun, sentence } of this.spoken) {
      if (begun + sentence.seconds + LATE_S[1] < begin) continue;
      const first = Math.round((end - length - begun - LATE_S[0]) / STEP_S);
      const last = Math.round((end - length - begun - LATE_S[1]) / STEP_S);
      for (let place = first; place >= last; place--) {
        const late = (first - place) * STEP_S * LATE_COST;
        const score = likeness(loudness, sentence.loudness, place) - late;
        if (score <= best.score) continue;
        const from = place * STEP_S;
        best = { score, text: textBetween(sentence, from, from + length) };
      }
    }
    return best.text;
  }
}

const textBetween = ({ words }: Sentence, from: number, to: number): string =>
  words
    .filter((word) => {
      const middle = (word.from + word.to) / 2;
      return middle > from && middle < to;
    })
    .map(({ text }) => text)
    .join(' ');

function wordsIn(text: string): Word[] {
  const secondsOf = (part: string) => {
    const { samples, sampleRate } = readWav(recordingOf(part));
    return samples.length / sampleRate;
  };
  const pause = secondsOf(' ');
  let at = 0;
  return text.split(' ').map((word) => {
    const from = at;
    const to = from + secondsOf(word);
    at = to + pause;
    return { text: word, from, to };
  });
}

function loudnessOf(samples: Float32Array, sampleRate: number): number[] {
  const size = Math.round(sampleRate * STEP_S);
  return Array.from({ length: Math.floor(samples.length / size) }, (_, i) => {
    const step = samples.subarray(i * size, (i + 1) * size);
    return Math.sqrt(step.reduce((sum, sample) => sum + sample * sample, 0) / size);
  });
}

/** Returns how well the sound fits at this place of the sentence, at most 1. */
function likeness(recorded: number[], whole: number[], place: number): number {
  const known = recorded.map((_, i) => whole[place + i] ?? 0);
  const [a, b] = [recorded, known].map((sound) => {
    const mean = sound.reduce((sum, loud) => sum + loud, 0) / sound.length;
    return sound.map((loud) => loud - mean);
  }) as [number[], number[]];
  const product = (x: number[], y: number[]) => x.reduce((sum, v, i) => sum + v * (y[i] ?? 0), 0);
  return product(a, b) / (Math.sqrt(product(a, a) * product(b, b)) || 1);
}
