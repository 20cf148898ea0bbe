import { loadConfig } from '../config/store';
import { fillPersonaPlaceholders, hasPersonaPlaceholders } from '../talk/personaPlaceholders';
import { getCharacter } from './characters';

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
