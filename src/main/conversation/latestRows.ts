import type { ChatMessage } from '#shared/chatMessage';

/** Each sentence is a row, and the summary only covers what is much older. */
const MIN_ROWS = 40;

/**
 * Returns the latest rows, so that answers are fast and cheap. The first row changes only every
 * `minRows` lines, so that the provider can reuse its cache. `base` is the number of lines before
 * `history`.
 */
export function latestRows(
  history: readonly ChatMessage[],
  base: number,
  minRows = MIN_ROWS,
): readonly ChatMessage[] {
  const lines = history.flatMap(({ role }, at) => (role === 'system' ? [] : [at]));
  if (lines.length <= minRows) return history;
  const latest = base + lines.length - minRows;
  const first = Math.floor(latest / minRows) * minRows;
  return history.slice(lines[Math.max(0, first - base)]);
}
