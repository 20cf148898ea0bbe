import { homedir, userInfo } from 'node:os';

interface Names {
  /** The companion's name in a game. */
  botName?: string | null;
  playerNames?: readonly (string | null | undefined)[];
}

type Replacement = readonly [pattern: RegExp, by: string];

const VALUE = String.raw`(?!\[redacted\])(?:"[^"\n]*"|'[^'\n]*'|[^\s"'&,;}\])]+)`;
const SECRET_KEY = [
  '(?:xi?-)?api[-_]?key',
  '(?:access|refresh|id|auth)[-_]?token',
  'client[-_]?secret',
  'token|secret|password|passwd|key',
].join('|');

// Patterns never start in the middle of a word: that would be slow for some texts.
const SECRETS: readonly Replacement[] = [
  [/sk-ant-\S*/g, '[redacted]'],
  [/(?<![\w-])eyJ[\w-]*\.[\w-]+\.[\w-]+/g, '[redacted]'],
  [
    /(?<![A-Za-z0-9])(?:sk[-_]|gsk_|xai-|pplx-|r8_|hf_|gh[pousr]_|github_pat_|AIza)[\w-]{16,}/g,
    '[redacted]',
  ],
  [/\b(bearer)\s+(?!\[redacted\])[\w.~+/=-]{6,}/gi, '$1 [redacted]'],
  [
    new RegExp(String.raw`(?<!\w)(["']?)(${SECRET_KEY})\1(\s*[:=]\s*)${VALUE}`, 'gi'),
    '$1$2$1$3[redacted]',
  ],
  [
    new RegExp(String.raw`\b([A-Z0-9_]*_(?:KEY|TOKEN|SECRET|PASSWORD))=${VALUE}`, 'g'),
    '$1=[redacted]',
  ],
  [/(?<![\w.%+-])[\w.%+-]+@(?:[a-z0-9-]+\.)+[a-z]{2,}/gi, '[email]'],
];

const HOMES: readonly Replacement[] = [
  [/[a-z]:(?:\\\\?|\/)Users(?:\\\\?|\/)[^\\/:"'\r\n]+/gi, '~'],
  [/\/(?:Users|home)\/[^/\\\s:"']+/g, '~'],
];

const OCTET = String.raw`(?:25[0-5]|2[0-4]\d|1\d\d|[1-9]?\d)`;
const IPV4 = new RegExp(String.raw`(?<![\d.vV])(?:${OCTET}\.){3}${OCTET}(?!\d|\.\d)`, 'g');
const IPV6 =
  /(?<![a-z0-9:])(?:(?:[0-9a-f]{1,4}:){7}[0-9a-f]{1,4}|(?:[0-9a-f]{1,4}:){1,6}(?::[0-9a-f]{1,4}){1,6})(?:%[a-z0-9]+)?(?![a-z0-9])/gi;
/** Addresses that every machine has, and that identify no one. */
const COMMON_IPV4 = /^(?:127\.|0\.0\.0\.0$|255\.255\.255\.255$)/;

const NAME = String.raw`\w{1,16}`;
const UUID = '[0-9a-f]{8}-?[0-9a-f]{4}-?[0-9a-f]{4}-?[0-9a-f]{4}-?[0-9a-f]{12}';
const SEPARATOR = String.raw`\s*[:=]\s*["']?`;
const MINECRAFT: readonly Replacement[] = [
  [new RegExp(String.raw`(^|[\s\]:])<(?!anonymous>)${NAME}>(?=\s)`, 'gm'), '$1<[player]>'],
  [
    new RegExp(String.raw`\bUUID of player ${NAME} is ${UUID}`, 'gi'),
    'UUID of player [player] is [uuid]',
  ],
  [new RegExp(String.raw`\bUUID of player ${NAME}\b`, 'g'), 'UUID of player [player]'],
  [
    new RegExp(
      String.raw`(?<!\w)${NAME}(?= joined the game| left the game| lost connection| logged in with entity id| has made the advancement| has completed the challenge| has reached the goal|\[\/)`,
      'g',
    ),
    '[player]',
  ],
  [
    new RegExp(
      String.raw`\b(username|user_name|mc_username|player_name|playername|playerName|player|sender)(${SEPARATOR})${NAME}(?!\w)`,
      'g',
    ),
    '$1$2[player]',
  ],
  [new RegExp(String.raw`\b(uuid)(${SEPARATOR})${UUID}`, 'gi'), '$1$2[uuid]'],
];

/** Removes private data from a log or error, such as chat lines, keys, names and addresses. */
export function redact(text: string | null | undefined, names: Names = {}): string {
  if (!text) return '';
  let clean = replaceAll(withoutContent(text), SECRETS);
  const home = homedir();
  if (home.length > 1) clean = clean.replaceAll(home, '~');
  clean = replaceAll(clean, HOMES);
  clean = replaceWord(clean, systemUserName(), '[user]')
    .replace(IPV4, (address) => (COMMON_IPV4.test(address) ? address : '[ip]'))
    .replace(IPV6, '[ip]');
  const botName = names.botName?.trim() ?? '';
  clean = replaceWord(clean, botName, '[bot]');
  for (const name of names.playerNames ?? []) {
    const player = name?.trim() ?? '';
    if (player.toLowerCase() !== botName.toLowerCase()) {
      clean = replaceWord(clean, player, '[player]');
    }
  }
  return replaceAll(clean, MINECRAFT);
}

const replaceAll = (text: string, replacements: readonly Replacement[]) =>
  replacements.reduce((rest, [pattern, by]) => rest.replace(pattern, by), text);

/** Replaces whole words. Words of one or two letters stay, because they occur in too many texts. */
function replaceWord(text: string, word: string, by: string): string {
  if (word.length < 3) return text;
  const literal = word.replace(/[\\^$.*+?()[\]{}|/]/g, '\\$&');
  return text.replace(
    new RegExp(String.raw`(?<![\p{L}\p{N}_])${literal}(?![\p{L}\p{N}_])`, 'giu'),
    () => by,
  );
}

function systemUserName(): string {
  try {
    return userInfo().username;
  } catch {
    return '';
  }
}

const STRIPPED = '[chat/prompt content stripped]';
const CONTENT_TAG = /\[(?:chat<-|chat->|haiku\?|haiku!|haiku✗|say|think|kez-chat)\]/;
const SENTINEL = /^\[\d\d:\d\d:\d\d\.\d{3}\]\s+(\[[^\]]*\])\s+(begin|end)\s*$/;

/** Removes chat lines, thoughts and prompts from a bot's log. */
function withoutContent(text: string): string {
  let kept: string[] = [];
  let block: { tag: string; isContent: boolean } | null = null;
  for (const line of text.split('\n')) {
    const [, tag = '', edge] = SENTINEL.exec(line) ?? [];
    const isContent = CONTENT_TAG.test(edge ? tag : line);
    if (edge === 'begin') {
      block = { tag, isContent };
      kept.push(isContent ? STRIPPED : line);
    } else if (edge === 'end') {
      if (block?.tag === tag) {
        if (!block.isContent) kept.push(line);
      } else if (isContent) {
        // The log starts in the middle of this block, so everything before is content.
        kept = [STRIPPED];
      } else {
        kept.push(line);
      }
      block = null;
    } else if (!block?.isContent) {
      kept.push(isContent ? STRIPPED : line);
    }
  }
  return kept.join('\n');
}
