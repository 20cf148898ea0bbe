import type { ChatMessage } from '#shared/chatMessage';

/** Each sentence is a row of its own, and the summary tells only of what lies much further back. */
const LATEST = 40;
const STEP = 40;

/**
 * The latest rows, so that an answer comes fast and costs little. Their beginning moves in steps: in
 * between, the provider may keep what it has read. `base` counts the lines before these.
 */
export function latestRows(history: readonly ChatMessage[], base: number): readonly ChatMessage[] {
  const lines = history.flatMap(({ role }, at) => (role === 'system' ? [] : [at]));
  if (lines.length <= LATEST) return history;
  const latest = base + lines.length - LATEST;
  const first = Math.floor(latest / STEP) * STEP;
  return history.slice(lines[Math.max(0, first - base)]);
}
