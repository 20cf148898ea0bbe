import type { ChatMessage } from '#shared/chatMessage';

/** Each sentence is a row of its own, and the summary tells only of what lies much further back. */
const VOICE_RECENT_CAP = 40;
const VOICE_WINDOW_STEP = 40;

/**
 * The latest rows, so that an answer comes fast. Their beginning moves in steps: in between, the
 * provider may keep what it has read. `base` counts the lines before these.
 */
export function callWindow(history: readonly ChatMessage[], base: number): readonly ChatMessage[] {
  const lines = history.flatMap(({ role }, at) => (role === 'system' ? [] : [at]));
  if (lines.length <= VOICE_RECENT_CAP) return history;
  const latest = base + lines.length - VOICE_RECENT_CAP;
  const first = Math.floor(latest / VOICE_WINDOW_STEP) * VOICE_WINDOW_STEP;
  return history.slice(lines[Math.max(0, first - base)]);
}
