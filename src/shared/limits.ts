/** The longest chat line. */
export const CHAT_TEXT_MAX = 4000;
/** Rows of one page of chat history; a full page says that older rows may exist. */
export const CHAT_HISTORY_PAGE = 200;
/** From here on, compacting a companion's knowledge is offered. */
export const KNOWLEDGE_COMPACT_SUGGEST_BYTES = 32 * 1024;
