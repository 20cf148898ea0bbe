import type { Character } from '#shared/character';
import { effectiveMcUsername, MC_USERNAME_MAX } from '#shared/playerNames';
import { listCharacters, patchCharacter } from '../../companions/characters';
import { latinName } from './latinName';

/**
 * Gives a companion whose name Minecraft can't write one that no other companion has. She keeps it,
 * since a world knows her bag and her place by it.
 */
export async function giveOwnName(character: Character): Promise<Character> {
  const { id, name } = character;
  const taken = (await listCharacters())
    .filter((other) => other.id !== id)
    .map((other) => effectiveMcUsername(other).toLowerCase());
  const wanted = latinName(name) || effectiveMcUsername(character);
  let username = wanted.slice(0, MC_USERNAME_MAX);
  for (let n = 2; taken.includes(username.toLowerCase()); n++) {
    username = wanted.slice(0, MC_USERNAME_MAX - `${n}`.length) + n;
  }
  return (await patchCharacter(id, (current) => ({ ...current, username }))) ?? character;
}
