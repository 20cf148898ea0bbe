import { renderAsync } from '@resvg/resvg-js';
import type { Box } from '#shared/rooms/manifest';

/** How light falls on a card. A number is an even brightness from 0 to 1. */
type Form = 'down' | 'diagonal' | 'cylinder' | 'ball' | number;
export type Material = 'plain' | 'wood' | 'post' | 'cloth' | 'leaf';

/** One painted paper shape. A piece of a room is a stack of them, from back to front. */
export interface Card {
  path: string;
  /** Two colours form a gradient from top to bottom. */
  colour: string | readonly [top: string, bottom: string];
  form: Form;
  /** How far it stands out from the card below, which sets the size of its shadow. */
  height: number;
  material: Material;
  /** Whether the user can choose its colour. It is then painted nearly white. */
  tint?: boolean;
  /** Dents and ridges, which only change the light. */
  folds?: string;
  /** Whether the folds are thin lines. */
  creased?: boolean;
  /** Coloured details, clipped to the card. */
  marks?: string;
  opacity?: number;
  /** How strongly it shines in the dark, from 0 to 1. */
  shines?: number;
}

const UNTINTED = '#f3eee8';

type More = Partial<Omit<Card, 'path'>>;
const kind =
  (usual: Omit<Card, 'path'>) =>
  (path: string, more: More = {}): Card => ({
    ...usual,
    ...(more.tint && { colour: UNTINTED }),
    ...more,
    path,
  });

export const paper = kind({ colour: '#f6efe2', form: 'down', height: 4, material: 'plain' });
export const wood = kind({ colour: '#a87448', form: 'down', height: 20, material: 'wood' });
/** Wood with a vertical grain. */
export const post = kind({ colour: '#a87448', form: 'diagonal', height: 24, material: 'post' });
export const cloth = kind({ colour: '#f6efe2', form: 'diagonal', height: 12, material: 'cloth' });
export const leaf = kind({ colour: '#4f8a5b', form: 'diagonal', height: 8, material: 'leaf' });

const soft = (path: string, grey: string, width: number, opacity: number) =>
  `<path d="${path}" fill="none" stroke="${grey}" stroke-width="${width}" stroke-linecap="round" stroke-opacity="${opacity}"/>`;
export const dent = (path: string, width = 16, opacity = 0.5) => soft(path, '#000', width, opacity);
export const ridge = (path: string, width = 16, opacity = 0.5) =>
  soft(path, '#fff', width, opacity);

const grey = (light: number) =>
  `rgb(${Array(3)
    .fill(Math.round(255 * light))
    .join()})`;
const stops = (...lights: number[]) =>
  lights
    .map((light, i) => `<stop offset="${i / (lights.length - 1)}" stop-color="${grey(light)}"/>`)
    .join('');
const defsOf = ([x, y, width, height]: Box) =>
  [
    `<linearGradient id="down" x2="0" y2="1">${stops(0.74, 0.26)}</linearGradient>`,
    `<linearGradient id="diagonal" x2="1" y2="1">${stops(0.82, 0.2)}</linearGradient>`,
    `<linearGradient id="cylinder">${stops(0.5, 0.84, 0.5, 0.12)}</linearGradient>`,
    `<radialGradient id="ball" cx=".36" cy=".3" r=".78">${stops(0.92, 0.14)}</radialGradient>`,
    ...Object.entries({ thin: 1.5, wide: 7 }).map(
      ([id, blur]) =>
        `<filter id="${id}" filterUnits="userSpaceOnUse" x="${x}" y="${y}" width="${width}" height="${height}"><feGaussianBlur stdDeviation="${blur}"/></filter>`,
    ),
  ].join('');

async function render(content: string, box: Box): Promise<Uint8Array> {
  const [x, y, width, height] = box;
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${x} ${y} ${width} ${height}"><defs>${defsOf(box)}</defs>${content}</svg>`;
  return (await renderAsync(svg, { font: { loadSystemFonts: false } })).pixels;
}

const filled = ({ path, opacity = 1 }: Card, fill: string, more = '') =>
  `<path d="${path}" fill="${fill}" fill-rule="evenodd" ${opacity < 1 ? `opacity="${opacity}"` : ''} ${more}/>`;
const within = ({ path }: Card, id: string, content?: string) =>
  content
    ? `<clipPath id="${id}"><path d="${path}" clip-rule="evenodd"/></clipPath><g clip-path="url(#${id})">${content}</g>`
    : '';

function coloured(card: Card, i: number) {
  const { colour, marks } = card;
  const on = within(card, `c${i}`, marks);
  if (typeof colour === 'string') return filled(card, colour) + on;
  const [top, bottom] = colour;
  return `<linearGradient id="g${i}" x2="0" y2="1"><stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/></linearGradient>${filled(card, `url(#g${i})`)}${on}`;
}

/** Renders the cards as four premultiplied pictures: colours, tintable areas, light and order. */
export async function sheetsOf(cards: readonly Card[], box: Box) {
  const sheet = (draw: (card: Card, index: number) => string) =>
    render(cards.map(draw).join(''), box);
  const [colour, mask, light, order] = await Promise.all([
    sheet(coloured),
    // Transparent cards also take the full tint.
    sheet((card) => (card.tint ? filled({ ...card, opacity: 1 }, '#fff') : filled(card, '#000'))),
    sheet((card, i) => {
      const { form, folds, creased } = card;
      const fill = typeof form === 'number' ? grey(form) : `url(#${form})`;
      return (
        filled(card, fill) +
        within(
          card,
          `l${i}`,
          folds && `<g filter="url(#${creased ? 'thin' : 'wide'})">${folds}</g>`,
        )
      );
    }),
    // The number of the top card, from 1, in red and green.
    sheet((card, i) =>
      (card.opacity ?? 1) < 0.5
        ? ''
        : filled(
            { ...card, opacity: 1 },
            `rgb(${(i + 1) & 255},${(i + 1) >> 8},0)`,
            'shape-rendering="crispEdges"',
          ),
    ),
  ]);
  return { colour, mask, light, order };
}
