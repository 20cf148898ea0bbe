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
    medium: { blur: 0.3, grain: 0.25, lines: 'stroke-width:2.2' },
    seen: (person) => {
      const fine = reshaped(person, { eyes: 1.16, chin: 0.62, length: 1.02, jaw: 0.93 });
      return { ...fine, head: { ...fine.head, nose: 'dot' } };
    },
  },
  celshaded: {
    medium: { blur: 0.1, grain: 0, lines: 'fill:#2A1B2C;stroke:#2A1B2C;stroke-width:6' },
  },
  '3d': { medium: { blur: 1.8, grain: 0, lines: 'display:none' } },
} satisfies Record<string, Style>;
export type ArtStyle = keyof typeof STYLES;
export const styleOf = (name: ArtStyle): Style => STYLES[name];
