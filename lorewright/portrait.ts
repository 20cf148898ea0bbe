import { capitalize, type Gender, withArticle } from './telling';
import type { Work } from './works/work';

interface Sitter {
  gender: Gender;
  /** The age that shows. */
  looks: number;
  background: string;
  species: string;
  /** What a picture can show of them. */
  seen: readonly string[];
  work: Work;
}

/** What to paint, beginning with the kind of being. Painters take every word of it seriously. */
export function portraitOf({ gender, looks, background, species, seen, work }: Sitter): string {
  const { wears, scene } = work;
  const who = { female: 'woman', male: 'man', other: 'person' }[gender];
  const person = withArticle(`${looks}-year-old ${who}`);
  const subjects: Record<string, string> = {
    human: person,
    beastkin: `${withArticle(species)}, ${person}`,
  };
  const subject = subjects[background] ?? `${withArticle(species)} who looks like ${person},`;
  return `${capitalize(subject)} with ${seen.join(', ')}, wearing ${wears}. In the background: ${scene}`;
}
