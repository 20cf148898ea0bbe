import { type Message, msg } from '../i18n/message';

/** A game that the user plays while a companion watches. */
export interface BackseatGame {
  id: string;
  /** A proper name, which isn't translated. */
  name: string;
  tileName: Message;
  /** What people type to find it, in their languages. */
  aliases: readonly string[];
  /** Its name in prompts. */
  promptName: string;
  image: string;
  tileDescription: Message;
  introCopy: Message;
  /** Possible titles of its window. */
  windowNames: readonly string[];
  /** The service that finds its worlds. Without one, the user isn't asked for the world. */
  lookup?: 'roblox';
  /** Whether its window is shared as soon as it opens. */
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

/** A game, and optionally one of its worlds. */
export interface GameSelection {
  gameId: string;
  universeId?: number;
}

/** A world of a game, as described by the game's service. */
export interface BackseatGameInfo {
  universeId: number;
  placeId?: number;
  name: string;
  creator?: string;
  creatorType?: 'Group' | 'User';
  /** The number of current players. */
  playing?: number;
  genre?: string;
  description?: string;
  maxPlayers?: number;
  visits?: number;
  iconUrl?: string;
  thumbnailUrl?: string;
}

/** The result of looking up a name or a link. */
export type GameResolution =
  | {
      kind: 'results';
      results: BackseatGameInfo[];
      /** Why the search failed. The results are then popular games that match. */
      fallback?: 'rate_limited' | 'unavailable';
    }
  | { kind: 'game'; game: BackseatGameInfo }
  | { kind: 'error'; code: 'network' | 'not_found' | 'bad_link' };
