import { writeWav } from '../cloud/wav';
import { recordingOf } from '../driver/microphone';

// A made-up film with slow dialogue and a few loud moments. It is the same in each run.

const RATE = 48_000;
/** The quietest and the loudest voice. Real films are also quiet in dialogue. */
const VOICE_VOLUMES = [0.14, 0.28] as const;
const LOUD_MOMENTS = 7;

const LINES = [
  'The boat was never mine to sell',
  'You said that last winter too',
  'Nobody comes here after dark',
  'I left the lamp on for him',
  'There is soup if you want it',
  'He asked me about the island',
  'We could wait until morning',
  'I have not slept since Tuesday',
];

/** The length, fading, depth and volume of each loud sound. */
const NOISES = {
  thunder: { s: 3, fade: 1.2, depth: 0.97, volume: 0.8 },
  pots: { s: 0.9, fade: 4, depth: 0.2, volume: 0.7 },
  explosion: { s: 3.5, fade: 1, depth: 0.9, volume: 1 },
  door: { s: 0.6, fade: 7, depth: 0.8, volume: 0.7 },
  glass: { s: 1, fade: 3.5, depth: 0, volume: 0.7 },
} as const;

export interface FilmEvent {
  /** The time since the start of the film. */
  atMs: number;
  kind: 'scene' | 'line' | 'loud';
  /** The name of the sound, or the colour of the scene. */
  what: string;
  ms: number;
  volume: number;
}

/** Random numbers that are the same in each run. */
function dice(seed: number): (from: number, to: number) => number {
  let state = seed;
  return (from, to) => {
    state = (state * 48_271) % 2_147_483_647;
    return from + (to - from) * (state / 2_147_483_647);
  };
}

function noise({ s, fade, depth }: (typeof NOISES)[keyof typeof NOISES]): Float32Array {
  const random = dice(7);
  let last = 0;
  const samples = Float32Array.from({ length: s * RATE }, (_, i) => {
    last = depth * last + (1 - depth) * random(-1, 1);
    return last * Math.exp((-fade * i) / RATE);
  });
  const peak = samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0);
  return samples.map((sample) => (0.9 * sample) / peak);
}

/** Returns all sounds of the film as WAV files. */
export const filmSounds = () => [
  ...LINES.map((line) => ({ name: line, wav: recordingOf(line) })),
  ...Object.entries(NOISES).map(([name, sound]) => ({
    name,
    wav: writeWav(noise(sound), RATE),
  })),
];

const lengthOf = (wav: Uint8Array): number => ((wav.length - 44) / 2 / RATE) * 1000;

/** Returns the events of a film. Most scenes have dialogue, and some are quiet. */
export function filmOf(minutes: number): FilmEvent[] {
  const random = dice(2027);
  const events: FilmEvent[] = [];
  const end = minutes * 60_000;
  const names = Object.keys(NOISES) as (keyof typeof NOISES)[];
  const lengths = new Map(LINES.map((line) => [line, lengthOf(recordingOf(line))]));
  const loudAt = Array.from(
    { length: LOUD_MOMENTS },
    (_, i) => ((i + random(0.3, 0.9)) * end) / LOUD_MOMENTS,
  );
  let at = 0;
  while (at < end) {
    const sceneEnd = at + random(50_000, 110_000);
    const isQuiet = random(0, 1) < 0.25;
    events.push({
      atMs: at,
      kind: 'scene',
      what: `${Math.round(random(0, 360))}`,
      ms: 0,
      volume: 0,
    });
    at += random(2000, 4000);
    while (at < Math.min(sceneEnd, end)) {
      if (at > (loudAt[0] ?? end)) {
        loudAt.shift();
        const what = names[(LOUD_MOMENTS - loudAt.length) % names.length] ?? 'thunder';
        const { s, volume } = NOISES[what];
        const ms = s * 1000;
        events.push({ atMs: at, kind: 'loud', what, ms, volume });
        at += ms + random(1000, 3000);
      } else if (!isQuiet) {
        const what = LINES[Math.floor(random(0, LINES.length))] ?? '';
        const ms = lengths.get(what) ?? 0;
        events.push({ atMs: at, kind: 'line', what, ms, volume: random(...VOICE_VOLUMES) });
        at += ms + random(3000, 5000);
      } else at += 1000;
    }
  }
  return events;
}
