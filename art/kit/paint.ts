import { lineOf, shadeOf } from './colour';
import { ribbon } from './curve';

/** How round shapes look. Light comes from the upper left. */
const ROUND = 13;
/** How much of the outline is even all around, and how far the rest is shifted down and right. */
const LINE = { around: 1.24, right: 0.25, down: 0.43 };

interface Paint {
  /** The width of the outline. 0 omits it, for example between two parts of the same colour. */
  line?: number;
  lineColour?: string;
  /** How far the shade reaches into the shape. 0 leaves it flat. */
  round?: number;
  shade?: string;
  /** The SVG of a pattern on the shape, clipped at the shape's edge. */
  on?: string;
  soft?: Softness;
}

/** How softly a shade ends before it turns into grain. */
type Softness = 'crisp' | 'grain' | 'wide' | 'haze';

interface Filter {
  blur: number;
  scatter: number;
  /** How far the filter reaches beyond the shape, as a share of its size. */
  reach: number;
}
const FILTERS: Record<Softness, Filter> = {
  crisp: { blur: 1.5, scatter: 4, reach: 0.2 },
  grain: { blur: 5, scatter: 13, reach: 0.4 },
  wide: { blur: 10, scatter: 18, reach: 0.6 },
  haze: { blur: 26, scatter: 30, reach: 0.4 },
};

export const soft = (softness: Softness = 'grain') => `filter="url(#${softness})"`;

/** The painting technique. 1 stands for gouache on rough paper. */
export interface Medium {
  blur: number;
  grain: number;
  /** CSS for the parts of shapes: `.line`, `.body` and the `.lit` side. */
  style?: string;
  /** The filters that `style` uses. */
  filters?: string;
}
export const GOUACHE: Medium = { blur: 1, grain: 1 };

/** Returns the filters and styles that every picture needs. */
export function primer({ blur, grain, style = '', filters = '' }: Medium): string {
  const filter = (id: string, reach: number, soften: string, scatter: number) =>
    `<filter id="${id}" color-interpolation-filters="sRGB" x="${-reach}" y="${-reach}" width="${1 + 2 * reach}" height="${1 + 2 * reach}">${soften}${
      grain
        ? `<feTurbulence type="fractalNoise" baseFrequency="0.8" numOctaves="2" seed="3" result="noise"/><feDisplacementMap in="soft" in2="noise" scale="${scatter * grain}" xChannelSelector="R" yChannelSelector="G"/>`
        : ''
    }</filter>`;
  // Wide areas such as a blush stay soft in every technique.
  const melt = (by: number) =>
    `<feGaussianBlur stdDeviation="${by * (by < 10 ? blur : Math.max(blur, 0.7))}" result="soft"/>`;
  const shadow = `<feColorMatrix values="0 0 0 0 0.6 0 0 0 0 0.2 0 0 0 0 0.24 0 0 0 0.36 0"/>${melt(2.5)}`;
  return [
    ...Object.entries(FILTERS).map(([id, each]) =>
      filter(id, each.reach, melt(each.blur), each.scatter),
    ),
    filter('cast', 0.1, shadow, 8),
    `${filters}<style>${style}</style>`,
  ].join('');
}

/** Draws the shadow of a thing on what is behind it. */
export const cast = (thing: string, right = 6, down = 10) =>
  group(thing, `translate(${right} ${down})`, 'filter="url(#cast)"');

export const fill = (path: string, colour: string, more = '') =>
  `<path d="${path}" fill="${colour}" ${more}/>`;

export const stroke = (path: string, colour: string, width: number, more = '') =>
  `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${more}/>`;

export const group = (content: string, transform = '', more = '') =>
  `<g ${transform && `transform="${transform}"`} ${more}>${content}</g>`;

/** Clips content to a shape. */
export function inside(path: string, content: string): string {
  const id = `in${hash(path)}`;
  return `<clipPath id="${id}"><path d="${path}"/></clipPath><g clip-path="url(#${id})">${content}</g>`;
}

/** Paints a shape in gouache: an outline that is thicker in the shade, a fill, and grainy shade. */
export function shape(path: string, colour: string, paint: Paint = {}): string {
  const { line = 4, round = ROUND, soft: softness, on = '' } = paint;
  const { lineColour = lineOf(colour), shade = shadeOf(colour) } = paint;
  const outline =
    line &&
    `<path class="line" d="${path}" fill="${lineColour}" stroke="${lineColour}" stroke-width="${LINE.around * line}" stroke-linejoin="miter" stroke-miterlimit="2.8" transform="translate(${LINE.right * line} ${LINE.down * line})"/>`;
  const lit =
    round &&
    `<path class="lit" d="${path}" fill="${colour}" stroke="${colour}" stroke-width="${round / 2}" transform="translate(${-round} ${-round})" ${soft(softness)}/>`;
  const surface = fill(path, round ? shade : colour);
  const body = `${surface}${lit || on ? inside(path, `${lit || ''}${on}`) : ''}`;
  return `${outline || ''}${group(body, '', 'class="body"')}`;
}

function hash(text: string): string {
  let value = 0x811c9dc5;
  for (let i = 0; i < text.length; i++) {
    value = Math.imul(value ^ text.charCodeAt(i), 0x01000193);
  }
  return (value >>> 0).toString(36);
}

/** Paints brush strokes of one colour. Each point gives the width there. */
export const strokes = (colour: string, ...lines: readonly string[]) =>
  fill(lines.map(ribbon).join(''), colour);
