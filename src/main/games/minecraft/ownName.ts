import type { Character } from '#shared/character';
import { effectiveMcUsername, MC_USERNAME_MAX } from '#shared/playerNames';
import { listCharacters, patchCharacter } from '../../companions/characters';
import { latinName } from './latinName';

/**
 * Gives a companion a unique name that Minecraft can write. She keeps it, because worlds store her
 * items and position under it.
 */
export async function giveOwnName(character: Character): Promise<Character> {
  const { id, name } = character;
  const taken = (await listCharacters())
    .filter((other) => other.id !== id)
    .map((other) => effectiveMcUsername(other).toLowerCase());
  const base = latinName(name) || effectiveMcUsername(character);
  let username = base.slice(0, MC_USERNAME_MAX);
  for (let n = 2; taken.includes(username.toLowerCase()); n++) {
    username = base.slice(0, MC_USERNAME_MAX - `${n}`.length) + n;
  }
  return (await patchCharacter(id, (current) => ({ ...current, username }))) ?? character;
}
