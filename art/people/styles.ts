import { mix } from '../kit/colour';
import { GOUACHE, type Medium } from '../kit/paint';
import type { Person } from './person';

interface Style {
  medium: Medium;
  /** Changes a person to the proportions of this style. */
  seen?: (person: Person) => Person;
}

interface Shape {
  /** Factors for the parts of the face. */
  eyes?: number;
  tall?: number;
  cheeks?: number;
  jaw?: number;
  chin?: number;
  length?: number;
  shoulders?: number;
}

const reshaped = (person: Person, by: Shape): Person => {
  const { head, clothes } = person;
  const { build, eyes, glasses } = head;
  const { eyes: wide = 1, tall = 1, cheeks = 1, jaw = 1, chin = 1, length = 1, shoulders = 1 } = by;
  // Larger eyes wouldn't fit behind glasses.
  const maxSize = glasses && glasses.kind !== 'none' ? 1.1 : 2;
  return {
    ...person,
    head: {
      ...head,
      build: {
        cheeks: build.cheeks * cheeks,
        jaw: build.jaw * jaw,
        chin: build.chin * chin,
        length: build.length * length,
      },
      eyes: { ...eyes, size: Math.min(eyes.size * wide, maxSize), tall: maxSize > 1.1 ? tall : 1 },
    },
    clothes: { ...clothes, broad: clothes.broad * shoulders },
  };
};

/** Mixes some of a colour into the wall behind a person. */
const before = (person: Person, colour: string, share: number): Person => ({
  ...person,
  wall: { ...person.wall, colour: mix(person.wall.colour, colour, share) },
});

/** A filter that covers a shape completely with the colour of its lit side. */
const FLAT =
  '<filter id="flat" x="-0.3" y="-0.3" width="1.6" height="1.6"><feMorphology operator="dilate" radius="18"/></filter>';

/** A filter that leaves a broad shade with a hard edge. */
const CEL =
  '<filter id="cel" x="-0.2" y="-0.2" width="1.4" height="1.4"><feOffset dx="-30" dy="-10"/></filter>';

/** A filter that colours the sloping side of a bulging shape. */
const slope = (id: string, colour: string, strength: number, from: string, to: string) =>
  [
    `<feComposite in="${from}" in2="${to}" operator="out" result="slope"/>`,
    `<feFlood flood-color="${colour}" flood-opacity="${strength}"/>`,
    `<feComposite in2="slope" operator="in"/>`,
    `<feComposite in2="SourceAlpha" operator="in" result="${id}"/>`,
  ].join('');
/**
 * A filter that makes every shape bulge like clay under a lamp at the upper left. It avoids
 * lighting and arithmetic filters, which crash the renderer if a shape reaches beyond the paper.
 */
const CLAY = `<filter id="clay" x="-0.2" y="-0.2" width="1.4" height="1.4" color-interpolation-filters="sRGB">${[
  '<feGaussianBlur in="SourceAlpha" stdDeviation="12" result="bulge"/>',
  '<feOffset in="bulge" dx="-7" dy="-9" result="before"/>',
  '<feOffset in="bulge" dx="7" dy="9" result="behind"/>',
  slope('shade', '#5B2A50', 1, 'behind', 'before'),
  slope('light', '#FFE3C0', 0.8, 'before', 'behind'),
  '<feBlend in="shade" in2="SourceGraphic" mode="multiply" result="round"/>',
  '<feBlend in="light" in2="round" mode="soft-light" result="lit"/>',
  // Move the highlight inwards, where the surface begins to face the lamp.
  '<feOffset in="light" dx="11" dy="14" result="inwards"/>',
  '<feComposite in="inwards" in2="SourceAlpha" operator="in" result="within"/>',
  '<feColorMatrix in="within" values="1 0 0 0 0 0 1 0 0 0 0 0 1 0 0 0 0 0 1.5 -0.4" result="shine"/>',
  '<feBlend in="shine" in2="lit" mode="screen"/>',
].join('')}</filter>`;

export const STYLES = {
  chibi: {
    medium: { blur: 1, grain: 0, style: '.line{stroke-width:5}' },
    seen: (person) => {
      const round = reshaped(person, {
        eyes: 1.8,
        cheeks: 1.06,
        jaw: 1.16,
        chin: 1.2,
        length: 0.9,
      });
      return before(
        { ...round, scale: { head: 1.12, body: 0.66 }, head: { ...round.head, nose: 'dot' } },
        '#FFD3E4',
        0.45,
      );
    },
  },
  anime: {
    medium: { blur: 0.3, grain: 0, style: '.line{stroke-width:2}' },
    seen: (person) => {
      const fine = reshaped(person, {
        eyes: 1.3,
        tall: 1.3,
        chin: 0.6,
        length: 1.04,
        jaw: 0.92,
        shoulders: 0.8,
      });
      return before({ ...fine, head: { ...fine.head, nose: 'dot' } }, '#8FCBFA', 0.45);
    },
  },
  celshaded: {
    medium: {
      blur: 0.1,
      grain: 0,
      style: '.line{fill:#1B1020;stroke:#1B1020;stroke-width:11}.lit{filter:url(#cel)}',
      filters: CEL,
    },
    seen: (person) =>
      before(
        reshaped(person, { eyes: 0.8, jaw: 1.04, chin: 1.2, length: 1.1, shoulders: 1.15 }),
        '#D8362E',
        0.4,
      ),
  },
  cartoon: {
    medium: {
      blur: 0.1,
      grain: 0,
      style: '.line{stroke-width:8}.lit{filter:url(#flat)}',
      filters: FLAT,
    },
    seen: (person) => {
      const simple = reshaped(person, {
        eyes: 1.45,
        cheeks: 1.04,
        jaw: 1.14,
        chin: 1.4,
        length: 0.98,
      });
      const { head } = simple;
      return before(
        {
          ...simple,
          head: { ...head, eyes: { ...head.eyes, dots: true, lashes: false, lids: 0.74 } },
        },
        '#FFC83D',
        0.45,
      );
    },
  },
  '3d': {
    medium: {
      blur: 1.8,
      grain: 0,
      style: '.line{display:none}.body{filter:url(#clay)}',
      filters: CLAY,
    },
    seen: (person) => reshaped(person, { eyes: 1.25, length: 0.96 }),
  },
} satisfies Record<string, Style>;
export type ArtStyle = keyof typeof STYLES;

/** Returns an art style. Without a name, it is that of the built-in companions. */
export const styleOf = (name?: ArtStyle): Style => (name ? STYLES[name] : { medium: GOUACHE });
