import type { Message } from '#shared/i18n/message';

/** What a pack calls something: our own words have translations, a stranger's stay as they are. */
export const packWords = (name: string) => name as Message;
