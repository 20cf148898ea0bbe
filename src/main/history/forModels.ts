import type { ChatMessage } from '#shared/chatMessage';
import { DECLINED_NOTE } from '#shared/declined';

/** Returns rows for a prompt. A note replaces each text that the AI service has declined. */
export function forModels(rows: readonly ChatMessage[]): ChatMessage[] {
  const declined = declinedIn(rows);
  const texts = new Set([...declined].map(({ text }) => text));
  return rows.map((row) => {
    const { replyTo } = row;
    return {
      ...row,
      ...(declined.has(row) && { text: DECLINED_NOTE }),
      ...(replyTo && texts.has(replyTo.text) && { replyTo: { ...replyTo, text: DECLINED_NOTE } }),
    };
  });
}

/**
 * Returns the marked lines, and the user's lines directly before them: the service got them as one
 * message, and any of them may be the reason.
 */
function declinedIn(rows: readonly ChatMessage[]): Set<ChatMessage> {
  const declined = new Set<ChatMessage>();
  let isDeclined = false;
  for (const row of rows.toReversed()) {
    isDeclined = row.role !== 'companion' && (isDeclined || Boolean(row.declined));
    if (isDeclined && row.role === 'user') declined.add(row);
  }
  return declined;
}
