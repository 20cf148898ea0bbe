import type { ChatMessage } from '#shared/chatMessage';

const OTHERS_LINE = /^\s*\(\s*([^\r\n]{1,80}?)\s*,\s*on the call\s*\)\s*:\s*/i;

/** Formats what another companion says on a call, which is stored as a line of the user. */
export const othersLine = (name: string, text: string): string => `(${name}, on the call): ${text}`;

export function parseOthersLine(line: string): { name: string; text: string } | null {
  const [prefix, name] = OTHERS_LINE.exec(line) ?? [];
  return prefix && name ? { name, text: line.slice(prefix.length) } : null;
}

/**
 * Whether the user said a line. On calls, other texts in their place begin with a bracket.
 */
export const isPlayersOwn = ({ role, voice, text }: ChatMessage): boolean =>
  role === 'user' && !(voice && text.startsWith('('));
