import type { Message } from '#shared/i18n/message';

/**
 * Returns a pack's name for something. The program's own packs have translations; other names stay
 * as they are.
 */
export const packWords = (name: string) => name as Message;
