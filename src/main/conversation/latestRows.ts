import type { ChatMessage } from '#shared/chatMessage';

/** Each sentence is a row of its own, and the summary tells only of what lies much further back. */
const LATEST = 40;

/**
 * The latest rows, so that an answer comes fast and costs little. Their beginning moves in steps: in
 * between, the provider may keep what it has read. `base` counts the lines before these, and `least`
 * is how many there are after each step.
 */
export function latestRows(
  history: readonly ChatMessage[],
  base: number,
  least = LATEST,
): readonly ChatMessage[] {
  const lines = history.flatMap(({ role }, at) => (role === 'system' ? [] : [at]));
  if (lines.length <= least) return history;
  const latest = base + lines.length - least;
  const first = Math.floor(latest / least) * least;
  return history.slice(lines[Math.max(0, first - base)]);
}
