import { capitalize, type Gender, withArticle } from './telling';
import type { Work } from './works/work';

interface Sitter {
  gender: Gender;
  /** The age that they look. */
  looks: number;
  background: string;
  species: string;
  /** Features that a picture can show. */
  seen: readonly string[];
  work: Work;
}

/**
 * Describes what to paint, starting with the kind of being. Image models take every word literally.
 */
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
