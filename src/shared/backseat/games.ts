import { type Message, msg } from '../i18n/message';

/** A game that the user plays while a companion watches. */
export interface BackseatGame {
  id: string;
  /** A proper name: it stands as it is in every language. */
  name: string;
  tileName: Message;
  /** What people type for it, in their languages. */
  aliases: readonly string[];
  /** What companions call it among the games that there are. */
  promptName: string;
  image: string;
  tileDescription: Message;
  introCopy: Message;
  /** What its window may be called. */
  windowNames: readonly string[];
  /** Where its worlds are looked up. Without it, nobody is asked which of them is played. */
  lookup?: 'roblox';
  /** Its window is shared by itself once it is there. */
  autoShare?: true;
}

export const BACKSEAT_GAMES: readonly BackseatGame[] = [
  {
    id: 'roblox',
    name: 'Roblox',
    tileName: msg('Roblox (Backseat)'),
    aliases: ['罗布乐思', 'ロブロックス', 'Роблокс'],
    promptName: 'Roblox (by screen share)',
    image: './img/games/roblox-tile.webp',
    tileDescription: msg(
      'Play any Roblox game while {name} watches your screen and talks with you on a voice call.',
    ),
    introCopy: msg(
      'Roblox is available via Backseat: your companion can watch you play through your screen.',
    ),
    windowNames: ['Roblox', 'Roblox Player'],
    lookup: 'roblox',
    autoShare: true,
  },
];

export const backseatGame = (id: string): BackseatGame | undefined =>
  BACKSEAT_GAMES.find((game) => game.id === id);

/** What is played: a game, and which of its worlds. */
export interface GameSelection {
  gameId: string;
  universeId?: number;
}

/** One world of a game, as its makers' service tells of it. */
export interface BackseatGameInfo {
  universeId: number;
  placeId?: number;
  name: string;
  creator?: string;
  creatorType?: 'Group' | 'User';
  /** How many play it now. */
  playing?: number;
  genre?: string;
  description?: string;
  maxPlayers?: number;
  visits?: number;
  iconUrl?: string;
  thumbnailUrl?: string;
}

/** What came of a name or a link that the user typed. */
export type GameResolution =
  | {
      kind: 'results';
      results: BackseatGameInfo[];
      /** The service didn't search: these are popular games that fit. */
      fallback?: 'rate_limited' | 'unavailable';
    }
  | { kind: 'game'; game: BackseatGameInfo }
  | { kind: 'error'; code: 'network' | 'not_found' | 'bad_link' };
