import { BACKSEAT_GAMES } from '../backseat/games';
import { type Message, msg } from '../i18n/message';
import { GAME_NAMES } from './names';

export interface Game {
  id: string;
  name: Message;
  /** Whether it can be played now. Others are only announced. */
  available: boolean;
  /** Whether companions may start it by themselves. */
  selfLaunch?: true;
  /** Whether companions watch it on the user's screen. */
  backseat?: true;
  /** Its name in prompts, if different. */
  promptName?: string;
  /** What people type to find it, in their languages. */
  aliases?: readonly string[];
}

/** All games that the program offers or announces, in the order of the interface. */
export const GAME_CATALOG: readonly Game[] = [
  {
    id: 'minecraft',
    name: GAME_NAMES.minecraft,
    available: true,
    selfLaunch: true,
    aliases: ['Minecraft Java', '我的世界', 'マインクラフト', 'マイクラ', 'Майнкрафт'],
  },
  {
    id: 'chess',
    name: msg('Chess'),
    available: true,
    aliases: ['国际象棋', 'チェス', 'Шахматы', 'Xadrez', 'Ajedrez'],
  },
  {
    id: 'draw',
    name: msg('Draw!'),
    available: true,
    promptName: 'Draw! (taking turns at drawing and guessing)',
  },
  {
    id: 'stardew',
    name: GAME_NAMES.stardew,
    available: true,
    aliases: ['Stardew', '星露谷物语', '星露谷', 'スターデューバレー'],
  },
  {
    id: 'dontstarve',
    name: GAME_NAMES.dontstarve,
    available: true,
    aliases: ["Don't Starve", 'DST', '饥荒联机版', '饥荒', 'ドントスターブ'],
  },
  ...BACKSEAT_GAMES.map(({ id, name, tileName, promptName, aliases }) => ({
    id,
    name: tileName,
    available: true,
    backseat: true as const,
    promptName,
    aliases: [name, ...aliases],
  })),
  { id: 'focus', name: msg('Focus'), available: false },
];

export const isAvailable = (id: string): boolean =>
  GAME_CATALOG.some((game) => game.id === id && game.available);

/** Whether any game can be played. */
export const hasGames = (): boolean => GAME_CATALOG.some(({ available }) => available);

/** Whether companions can watch the user's screen. */
export const canWatch = (): boolean =>
  GAME_CATALOG.some(({ backseat, available }) => backseat && available);

/** Returns a game's name. Any game that companions watch is a "Screen share". */
export const gameName = (id: string): Message =>
  GAME_CATALOG.find((game) => game.id === id)?.name ?? msg('Screen share');

const listed = (games: readonly Game[]) =>
  games.map(({ name, promptName }) => promptName ?? name).join(', ');

/** Returns the part of the prompt about games. Empty if there are none. */
export function renderGamesDirective(games: readonly Game[] = GAME_CATALOG): string {
  const live = games.filter(({ available }) => available);
  if (live.length === 0) return '';
  const soon = games.filter(({ available }) => !available);
  const selfLaunched = live.filter(({ selfLaunch }) => selfLaunch);
  const userLaunched = live.filter(({ selfLaunch }) => !selfLaunch);
  return [
    '# GAMES',
    `Games you and the player can play in this app: ${listed(live)}.`,
    userLaunched.length > 0 &&
      `The player starts any of them with "Play together", the controller at the top right of your chat. ${
        selfLaunched.length > 0
          ? `${listed(selfLaunched)} you can also start yourself; the others you cannot, so suggest rather than offering to open one.`
          : `You cannot open ${listed(userLaunched)} yourself, so suggest rather than offering to.`
      }`,
    soon.length > 0 && `Not out yet, mention only if asked: ${listed(soon)}.`,
    'Never invent a game beyond these.',
  ]
    .filter(Boolean)
    .join('\n');
}

/** Returns what a companion needs to know if the player wants another game during this one. */
export const renderGameSwitch = (player: string): string =>
  `You two play one game at a time, and you can't open another one from here. When ${player} wants to play something else, tell them to choose it with "Play together", the controller at the top right of your chat in the app; this game then ends.`;

/** Whether the text is a link instead of a game's name. */
export function looksLikeLink(text: string): boolean {
  return /^(https?:\/\/|www\.)|\.(com|gg|net|org)(\/|$)/i.test(text.trim());
}
