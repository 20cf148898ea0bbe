import { lineOf, shadeOf } from './colour';
import { ribbon } from './curve';

/** Light falls from the upper left, and a shape is this far round for it. */
const ROUND = 13;
/** The line's share that lies all around, and how far the rest slips down to the right. */
const LINE = { around: 1.24, right: 0.25, down: 0.43 };

interface Paint {
  /** The width of the line; 0 leaves it out, as where two parts of one colour meet. */
  line?: number;
  lineColour?: string;
  /** How far the shade reaches in; 0 leaves the shape flat. */
  round?: number;
  shade?: string;
  /** What is painted on the shape and ends at its edge. */
  on?: string;
  soft?: Softness;
}

/** How widely a shade melts into its ground before it breaks into grain. */
type Softness = 'crisp' | 'grain' | 'wide' | 'haze';

interface Filter {
  blur: number;
  scatter: number;
  /** How far it reaches beyond the shape, in parts of it. */
  reach: number;
}
const FILTERS: Record<Softness, Filter> = {
  crisp: { blur: 1.5, scatter: 4, reach: 0.2 },
  grain: { blur: 5, scatter: 13, reach: 0.4 },
  wide: { blur: 10, scatter: 18, reach: 0.6 },
  haze: { blur: 26, scatter: 30, reach: 0.4 },
};

export const soft = (softness: Softness = 'grain') => `filter="url(#${softness})"`;

/** How a picture is painted; 1 is gouache on rough paper. */
export interface Medium {
  blur: number;
  grain: number;
  /** What is different about shapes, as CSS: their `.line`, their `.body` and its `.lit` side. */
  style?: string;
  /** The filters that the style names. */
  filters?: string;
}
export const GOUACHE: Medium = { blur: 1, grain: 1 };

/** What every picture needs before anything is painted. */
export function primer({ blur, grain, style = '', filters = '' }: Medium): string {
  const filter = (id: string, reach: number, soften: string, scatter: number) =>
    `<filter id="${id}" color-interpolation-filters="sRGB" x="${-reach}" y="${-reach}" width="${1 + 2 * reach}" height="${1 + 2 * reach}">${soften}${
      grain
        ? `<feTurbulence type="fractalNoise" baseFrequency="0.8" numOctaves="2" seed="3" result="noise"/><feDisplacementMap in="soft" in2="noise" scale="${scatter * grain}" xChannelSelector="R" yChannelSelector="G"/>`
        : ''
    }</filter>`;
  // What is wide stays soft in every medium: a blush, a shine.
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

/** The shadow that a thing throws on what lies behind it. */
export const cast = (thing: string, right = 6, down = 10) =>
  group(thing, `translate(${right} ${down})`, 'filter="url(#cast)"');

export const fill = (path: string, colour: string, more = '') =>
  `<path d="${path}" fill="${colour}" ${more}/>`;

export const stroke = (path: string, colour: string, width: number, more = '') =>
  `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${more}/>`;

export const group = (content: string, transform = '', more = '') =>
  `<g ${transform && `transform="${transform}"`} ${more}>${content}</g>`;

/** Keeps what is painted inside a shape. */
export function inside(path: string, content: string): string {
  const id = `in${hash(path)}`;
  return `<clipPath id="${id}"><path d="${path}"/></clipPath><g clip-path="url(#${id})">${content}</g>`;
}

/** A shape in gouache: a line that swells away from the light, a fill, and a shade with grain. */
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

/** Brush strokes of one colour, each as wide as its points say. */
export const strokes = (colour: string, ...lines: readonly string[]) =>
  fill(lines.map(ribbon).join(''), colour);
