import { GOUACHE, type Medium } from '../kit/paint';
import type { Person } from './person';

interface Style {
  medium: Medium;
  /** The same person, as this style sees people. */
  seen?: (person: Person) => Person;
}

const reshaped = (
  person: Person,
  by: { eyes: number; chin: number; length: number; jaw: number },
) => {
  const { head } = person;
  const { build, eyes } = head;
  return {
    ...person,
    head: {
      ...head,
      build: {
        ...build,
        jaw: build.jaw * by.jaw,
        chin: build.chin * by.chin,
        length: build.length * by.length,
      },
      eyes: { ...eyes, size: eyes.size * by.eyes },
    },
  };
};

/** Leaves a broad shade with a hard edge. */
const CEL =
  '<filter id="cel" x="-0.2" y="-0.2" width="1.4" height="1.4"><feOffset dx="-22" dy="-8"/></filter>';

/** What falls in over a shape's edge, from the side that it is moved away from. */
const edge = (id: string, colour: string, opacity: number, wide: number, move: number) =>
  [
    `<feFlood flood-color="${colour}" flood-opacity="${opacity}"/>`,
    `<feComposite in2="SourceAlpha" operator="out"/>`,
    `<feGaussianBlur stdDeviation="${wide}"/>`,
    `<feOffset dx="${move}" dy="${move * 1.2}"/>`,
    `<feComposite in2="SourceAlpha" operator="in" result="${id}"/>`,
  ].join('');
/** Makes every shape a body: dark where it turns away from the light, and shiny towards it. */
const CLAY = `<filter id="clay" x="-0.2" y="-0.2" width="1.4" height="1.4" color-interpolation-filters="sRGB">${[
  edge('dark', '#8A4A6A', 0.85, 8, -12),
  '<feBlend in="SourceGraphic" in2="dark" mode="multiply" result="round"/>',
  edge('bright', '#FFF3E0', 0.3, 4, 7),
  '<feBlend in="round" in2="bright" mode="screen"/>',
].join('')}</filter>`;

export const STYLES = {
  cartoon: { medium: GOUACHE },
  chibi: {
    medium: GOUACHE,
    seen: (person) => {
      const round = reshaped(person, { eyes: 1.34, chin: 0.9, length: 0.86, jaw: 1.02 });
      return {
        ...round,
        head: { ...round.head, nose: 'dot' },
        clothes: { ...person.clothes, broad: person.clothes.broad * 0.7 },
      };
    },
  },
  anime: {
    medium: { blur: 0.3, grain: 0.25, style: '.line{stroke-width:2.2}' },
    seen: (person) => {
      const fine = reshaped(person, { eyes: 1.16, chin: 0.62, length: 1.02, jaw: 0.93 });
      return { ...fine, head: { ...fine.head, nose: 'dot' } };
    },
  },
  celshaded: {
    medium: {
      blur: 0.1,
      grain: 0,
      style: '.line{fill:#2A1B2C;stroke:#2A1B2C;stroke-width:6}.lit{filter:url(#cel)}',
      filters: CEL,
    },
  },
  '3d': {
    medium: {
      blur: 1.8,
      grain: 0,
      style: '.line{display:none}.body{filter:url(#clay)}',
      filters: CLAY,
    },
  },
} satisfies Record<string, Style>;
export type ArtStyle = keyof typeof STYLES;
export const styleOf = (name: ArtStyle): Style => STYLES[name];
