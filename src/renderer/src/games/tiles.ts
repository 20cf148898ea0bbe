import { BACKSEAT_GAMES } from '#shared/backseat/games';
import { type Message, msg } from '#shared/i18n/message';
import { useUiStore } from '../stores/uiStore';

/** What the games' picker shows of one of them, beside what `GAME_CATALOG` says. */
interface Tile {
  /** Its picture, from `public`. */
  picture?: string;
  /** What the two would do there. */
  about: Message;
  /** She has to see what the user draws, or their screen. */
  needsEyes?: 'draw' | 'backseat';
  /**
   * Opens a place of its own, perhaps with what the user wrote of it. Without it, a game opens above
   * the chat.
   */
  open?: (characterId: string, query?: string) => void;
}

export const TILES: Readonly<Record<string, Tile>> = {
  minecraft: {
    picture: './img/games/minecraft-tile.webp',
    about: msg(
      '{name} joins your Minecraft world as a real player, walking beside you, mining, building, and talking as you explore together.',
    ),
  },
  chess: {
    picture: './img/games/chess-tile.webp',
    about: msg(
      'A classic game of chess against {name}, right inside your chat. Untimed, so take as long as you like.',
    ),
  },
  draw: {
    picture: './img/games/draw-tile.webp',
    about: msg(
      'Take turns sketching and guessing with {name}. Whoever is guessing types in the chat, and any sentence with the word in it counts.',
    ),
    needsEyes: 'draw',
    open: (characterId) => useUiStore.getState().navigate({ kind: 'draw', characterId }),
  },
  stardew: {
    picture: './img/games/stardew-tile.webp',
    about: msg(
      'Farm side by side in Pelican Town. {name} joins your co-op farm to plant, mine, and chat through the seasons with you.',
    ),
  },
  dontstarve: {
    picture: './img/games/dontstarve-tile.webp',
    about: msg(
      'Survive the Constant together. {name} gathers, fights, and keeps the fire going with you through the night.',
    ),
  },
  ...Object.fromEntries(
    BACKSEAT_GAMES.map(({ id: gameId, image, tileDescription }): [string, Tile] => [
      gameId,
      {
        picture: image,
        about: tileDescription,
        needsEyes: 'backseat',
        open: (characterId, query) =>
          useUiStore.getState().openModal({ kind: 'backseat-game', characterId, gameId, query }),
      },
    ]),
  ),
  focus: {
    picture: './img/games/focus-tile.webp',
    about: msg('A quiet co-working session. {name} keeps you company while you get things done.'),
  },
};
