export type Viseme = 'rest' | 'aa' | 'ii' | 'uu' | 'ee' | 'oo';
export type VisemeSubstitutions = Partial<Record<Viseme, Viseme>>;

/** The loudness of speech, in all and in the low and high bands. */
export interface SpeechSample {
  level: number;
  low: number;
  high: number;
}

export const VISEME_HOLD_MS = 80;
export const PEAK_DECAY_MS = 1500;
export const TILT_BASE_DEFAULT = 0.09;
export const TILT_BASE_TAU_MS = 3000;
const LEAST_PEAK = 0.2;
/** The share of the peak below which a voice counts as silent. */
const VOICED = 0.18;

/** The mouth's shapes if the loudness is unknown. */
export const PSEUDO: readonly Viseme[] = ['aa', 'ee', 'oo', 'aa', 'ii', 'rest', 'ee', 'uu'];

/** Replacements for mouth shapes that a pack lacks, by its character's name in lower case. */
export const PACK_VISEME_SUBS: Readonly<Record<string, VisemeSubstitutions>> = {
  zidu: { ii: 'ee' },
};

/** Returns the share of high sounds: an "ee" has more of them than an "oo". */
export function spectralTilt({ low, high }: SpeechSample): number {
  const highs = Math.sqrt(Math.max(0, high));
  return highs / (Math.sqrt(Math.max(0, low)) + highs + 1e-12);
}

export function pickViseme(sample: SpeechSample, peak = 1, tiltBase = TILT_BASE_DEFAULT): Viseme {
  const loudness = sample.level / Math.max(LEAST_PEAK, peak);
  // Written this way because the level may be NaN.
  if (!(loudness > VOICED)) return 'rest';
  const brightness = spectralTilt(sample) / Math.max(0.001, tiltBase);
  if (brightness > 2.6) return 'ii';
  if (brightness > 1.6) return 'ee';
  if (brightness < 0.6) return loudness > 0.55 ? 'oo' : 'uu';
  return loudness > 0.42 ? 'aa' : 'ee';
}

/** Chooses the mouth's shape during speech, and adapts to the voice. */
export class VisemeDriver {
  current: Viseme = 'rest';
  private changedAt = Number.NEGATIVE_INFINITY;
  private pseudoNextAt = 0;
  private peak = LEAST_PEAK;
  private logTiltBase = Math.log(TILT_BASE_DEFAULT);
  private lastAt: number | undefined;

  constructor(
    private readonly substitutions: VisemeSubstitutions = {},
    private readonly rand = Math.random,
  ) {}

  update(now: number, speaking: boolean, sample: SpeechSample | null): Viseme {
    const elapsed = Math.max(0, now - (this.lastAt ?? now));
    this.lastAt = now;
    this.peak = Math.max(LEAST_PEAK, this.peak * Math.exp(-elapsed / PEAK_DECAY_MS));
    if (sample && sample.level > this.peak) this.peak = sample.level;
    if (speaking && sample) this.hear(sample, elapsed);

    const wanted = speaking ? this.shapeOf(sample, now) : 'rest';
    const shape = this.substitutions[wanted] ?? wanted;
    if (shape !== this.current && now - this.changedAt >= VISEME_HOLD_MS) {
      this.current = shape;
      this.changedAt = now;
    }
    return this.current;
  }

  private hear(sample: SpeechSample, elapsed: number): void {
    const tilt = spectralTilt(sample);
    if (!(sample.level / this.peak > VOICED) || !(tilt > 0)) return;
    const share = 1 - Math.exp(-elapsed / TILT_BASE_TAU_MS);
    this.logTiltBase += (Math.log(tilt) - this.logTiltBase) * share;
  }

  private shapeOf(sample: SpeechSample | null, now: number): Viseme {
    if (sample) return pickViseme(sample, this.peak, Math.exp(this.logTiltBase));
    if (now < this.pseudoNextAt) return this.current;
    this.pseudoNextAt = now + 90 + this.rand() * 70;
    return PSEUDO[Math.floor(this.rand() * PSEUDO.length)] ?? 'rest';
  }
}
