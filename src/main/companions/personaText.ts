import { loadConfig } from '../config/store';
import { getCharacter } from './characters';
import { fillPersonaPlaceholders, hasPersonaPlaceholders } from './personaPlaceholders';

/** A companion's persona text with the names put in; one that can't be read counts as missing. */
export async function resolvePersonaText(characterId: string, text: string): Promise<string> {
  if (!hasPersonaPlaceholders(text)) return text;
  const [character, config] = await Promise.all([
    getCharacter(characterId).catch(() => null),
    loadConfig().catch(() => null),
  ]);
  return fillPersonaPlaceholders(text, {
    userName: config?.preferred_name,
    charName: character?.name,
  });
}
