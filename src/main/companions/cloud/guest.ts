import type { Character } from '#shared/character';
import { CodedError } from '#shared/codedError';
import { shortName } from '../names';

/** About 10,000 tokens, which a model reads again with every line, at the user's cost. */
const PERSONA_MAX = 40_000;

/** Whether a persona is short enough for other people's companions. */
export const fitsOthers = ({ persona }: Character): boolean =>
  Math.max(persona.source.length, persona.expanded.length) <= PERSONA_MAX;

/** Somebody else's companion as she may come to the user. */
export function asGuest(character: Character): Character {
  if (!fitsOthers(character)) throw new CodedError('PERSONA_TOO_LONG', character.id);
  return { ...character, name: shortName(character.name) };
}
