import { lightness, lineOf, mix, times } from '../../kit/colour';
import { closed } from '../../kit/curve';
import { fill, shape, soft, strokes } from '../../kit/paint';

export interface Hair {
  tone: string;
  /** What lies behind the neck, away from the light. */
  deep: string;
  /** Between strands. */
  strand: string;
  shine: string;
  /** Of what is worn in it or on it. */
  accent: string;
}

export function hairOf(tone: string, accent = '#E0664F'): Hair {
  const isDark = lightness(tone) < 0.24;
  const isLight = lightness(tone) > 0.72;
  return {
    tone,
    accent,
    deep: times(tone, [0.66, 0.61, 0.66]),
    strand: isDark ? mix(tone, '#8E7F9E', 0.34) : mix(tone, lineOf(tone), isLight ? 0.32 : 0.55),
    shine: isLight ? '#FFFFFF' : mix(tone, isDark ? '#A79BC0' : '#FFE3B0', 0.4),
  };
}

/** How hair is worn, in the head's own units. */
export interface Hairdo {
  /** Behind neck and shoulders. */
  behind?: (hair: Hair) => string;
  front: (hair: Hair) => string;
  /** Above everything that is worn on the nose. */
  over?: (hair: Hair) => string;
  /** Under the hair, hidden by it, or over hair that is tucked behind it. */
  ear?: 'hidden' | 'free';
}

/** A lock or a cap of hair, with lines between its strands and a shine. */
export function tress(
  { tone, strand, shine }: Hair,
  outline: string,
  { strands = [], shines = [], glows = [], ...paint }: Tress = {},
): string {
  const on =
    glows.map((each) => fill(closed(each), shine, `${soft('wide')} opacity="0.6"`)).join('') +
    (shines.length ? strokes(shine, ...shines) : '') +
    (strands.length ? strokes(strand, ...strands) : '');
  return shape(closed(outline), tone, { on, ...paint });
}

interface Tress {
  strands?: readonly string[];
  /** Strokes of light, and wide soft ones under them. */
  shines?: readonly string[];
  glows?: readonly string[];
  line?: number;
  round?: number;
}
