import { isBuiltIn } from '#shared/builtIns';
import type { Character } from '#shared/character';
import { CHAT_LANGUAGE_CODES, type ChatLanguage, userChatLanguage } from '#shared/chatLanguage';
import type { UserConfig } from '#shared/config';
import { getActiveScope } from '../profile/scope';

type LanguageSource = Pick<Character, 'is_default' | 'owner' | 'metadata'>;

const isOwn = (character: LanguageSource): boolean =>
  !isBuiltIn(character) && (!character.owner || character.owner === getActiveScope());

/** Whether another user wrote the companion. */
export const isAdopted = (character: LanguageSource): boolean =>
  !isBuiltIn(character) && !isOwn(character);

/**
 * Returns the language that a companion speaks. The user's own companions speak the language in
 * which they were written, all others the user's.
 */
export function companionLanguageFor(
  character: LanguageSource,
  config: Pick<UserConfig, 'chat_language' | 'ui_language'>,
): { language: ChatLanguage; adopted: boolean } {
  const language = (isOwn(character) && characterLanguage(character)) || userChatLanguage(config);
  return { language, adopted: isAdopted(character) };
}

const characterLanguage = ({ metadata }: LanguageSource): ChatLanguage | undefined =>
  CHAT_LANGUAGE_CODES.find((code) => code === metadata.language);
