import { loadConfig } from '../config/store';
import { fillPersonaPlaceholders } from '../talk/personaPlaceholders';
import { paragraphs, STRANGERS_WORDS } from '../talk/promptText';
import { getCharacter } from './characters';
import { isAdopted } from './chatLanguage';

/**
 * Returns a companion's persona text with the names filled in. If another user wrote it, a note is
 * added so that it can't give orders.
 */
export async function resolvePersonaText(characterId: string, text: string): Promise<string> {
  if (!text.trim()) return text;
  const [character, config] = await Promise.all([
    getCharacter(characterId).catch(() => null),
    loadConfig().catch(() => null),
  ]);
  const persona = fillPersonaPlaceholders(text, {
    userName: config?.preferred_name,
    charName: character?.name,
  });
  return paragraphs(persona, character && isAdopted(character) ? STRANGERS_WORDS : '');
}
