import type { ChatMessage } from '#shared/chatMessage';

const OTHERS_LINE = /^\s*\(\s*([^\r\n]{1,80}?)\s*,\s*on the call\s*\)\s*:\s*/i;

/** What another companion says on a call, as it is stored in the user's place. */
export const othersLine = (name: string, text: string): string => `(${name}, on the call): ${text}`;

export function parseOthersLine(line: string): { name: string; text: string } | null {
  const [prefix, name] = OTHERS_LINE.exec(line) ?? [];
  return prefix && name ? { name, text: line.slice(prefix.length) } : null;
}

/** Whether the user said it: what a call stores in their place for a companion begins with a bracket. */
export const isPlayersOwn = ({ role, voice, text }: ChatMessage): boolean =>
  role === 'user' && !(voice && text.startsWith('('));
