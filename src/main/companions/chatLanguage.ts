import { isBuiltIn } from '#shared/builtIns';
import type { Character } from '#shared/character';
import { CHAT_LANGUAGE_CODES, type ChatLanguage, userChatLanguage } from '#shared/chatLanguage';
import type { UserConfig } from '#shared/config';
import { getActiveScope } from '../profile/scope';

type Spoken = Pick<Character, 'is_default' | 'owner' | 'metadata'>;

const isOwn = (character: Spoken): boolean =>
  !isBuiltIn(character) && (!character.owner || character.owner === getActiveScope());

/** Whether somebody else wrote the companion. */
export const isAdopted = (character: Spoken): boolean => !isBuiltIn(character) && !isOwn(character);

/**
 * What a companion speaks: the user's own ones the language they were written in, all others the
 * user's.
 */
export function companionLanguageFor(
  character: Spoken,
  config: Pick<UserConfig, 'chat_language' | 'ui_language'>,
): { language: ChatLanguage; adopted: boolean } {
  const language = (isOwn(character) && characterLanguage(character)) || userChatLanguage(config);
  return { language, adopted: isAdopted(character) };
}

const characterLanguage = ({ metadata }: Spoken): ChatLanguage | undefined =>
  CHAT_LANGUAGE_CODES.find((code) => code === metadata.language);
