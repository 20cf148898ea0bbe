/** Companions that fit on the home screen. `countsAsHomeSlot` says which ones count. */
export const MAX_COMPANION_SLOTS = 4;
/** Companions that can be created within any 24 hours. */
export const MAX_CREATIONS_PER_DAY = 4;
/** The longest chat line. */
export const CHAT_TEXT_MAX = 4000;
/** Rows of one page of chat history; a full page says that older rows may exist. */
export const CHAT_HISTORY_PAGE = 200;
/** From here on, compacting a companion's knowledge is offered. */
export const KNOWLEDGE_COMPACT_SUGGEST_BYTES = 32 * 1024;
/** Texts that a companion can be given to know. */
export const KNOWLEDGE_MAX_ENTRIES = 20;
/** The largest file that one is read from. */
export const KNOWLEDGE_UPLOAD_MAX_BYTES = 512 * 1024;
/** What is kept of one; the rest is cut off, and the text says so. */
export const KNOWLEDGE_ENTRY_MAX_BYTES = 64 * 1024;
