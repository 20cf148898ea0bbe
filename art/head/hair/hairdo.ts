import { lightness, lineOf, mix, times } from '../../kit/colour';
import { closed } from '../../kit/curve';
import { fill, shape, soft, strokes } from '../../kit/paint';

export interface Hair {
  tone: string;
  /** The colour of hair behind the neck, in shade. */
  deep: string;
  /** The colour of lines between strands. */
  strand: string;
  shine: string;
  /** The colour of bands, beads and other decoration. */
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

/** How hair is drawn, in the coordinates of the head. */
export interface Hairdo {
  /** Behind neck and shoulders. */
  behind?: (hair: Hair) => string;
  front: (hair: Hair) => string;
  /** Drawn over glasses. */
  over?: (hair: Hair) => string;
  /**
   * Whether the hair hides the ear, or is tucked behind it. By default, the ear is drawn under the
   * hair.
   */
  ear?: 'hidden' | 'free';
}

/** Draws a section of hair, with lines between its strands and highlights. */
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
  /** Thin highlights, and wide soft ones below them. */
  shines?: readonly string[];
  glows?: readonly string[];
  line?: number;
  round?: number;
}
