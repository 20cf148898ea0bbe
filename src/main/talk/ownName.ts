import { callName } from '#shared/namesInText';
import { parseOthersLine } from './callLines';

/** Returns what follows a name that begins a line, as in "**Mira:** hey" or "李雷：你好". */
function afterName(line: string, names: readonly string[]): string | undefined {
  const bare = line.replace(/^\s*\**/, '');
  for (const name of names) {
    const colon = /^\**\s*[:：]\**\s*/.exec(bare.slice(name.length));
    if (name && colon && bare.startsWith(name)) return bare.slice(name.length + colon[0].length);
  }
  return undefined;
}

/**
 * Removes the companion's name from the start of a line, where some models write it. Examples are
 * "Mira: hey" and "(Mira, on the call): hey".
 */
export function withoutOwnName(line: string, name: string): string {
  const names = [name, callName(name)];
  const copied = parseOthersLine(line);
  if (copied && names.includes(copied.name)) return copied.text;
  return afterName(line, [...names, 'Assistant'])?.trimEnd() ?? line;
}

/** Names that models use for the person they talk to. */
const PLAYER_NAMES = [
  'User',
  'Human',
  'Player',
  '用户',
  'ユーザー',
  'Пользователь',
  'Usuário',
  'Usuario',
  'Utente',
];

/** Whether a line is the player's, which a model has written in their place. */
export const isForPlayer = (line: string, player: string): boolean =>
  afterName(line, [player, callName(player), ...PLAYER_NAMES]) !== undefined;
