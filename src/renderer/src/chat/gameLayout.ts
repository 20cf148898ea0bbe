import { clamp } from '#shared/numbers';

/** How a game and the chat below share the window. */
export interface GameLayout {
  /** The game lies over the chat. */
  expanded: boolean;
  /** So many percent of the height are the game's; null as long as nobody chose. */
  split: number | null;
}

const KEY = 'kez.gameLayout';
const LEAST_GAME_PX = 180;
/** A chat lower than this isn't worth its place. */
const LEAST_CHAT_PX = 96;

export const DEFAULT_GAME_LAYOUT: GameLayout = { expanded: false, split: null };

export function readGameLayout(): GameLayout {
  try {
    const { expanded, split } = JSON.parse(localStorage.getItem(KEY) ?? '');
    const isShare = typeof split === 'number' && split > 0 && split < 100;
    return { expanded: expanded === true, split: isShare ? split : null };
  } catch {
    return DEFAULT_GAME_LAYOUT;
  }
}

export function writeGameLayout(layout: GameLayout): void {
  try {
    localStorage.setItem(KEY, JSON.stringify(layout));
  } catch {
    // It holds until the window closes.
  }
}

/** What somebody gets who pulls the game's edge to this height, of `total` for both. */
export function splitAt(px: number, total: number): GameLayout {
  const height = clamp(px, LEAST_GAME_PX, Math.max(LEAST_GAME_PX, total));
  return total - height < LEAST_CHAT_PX
    ? { expanded: true, split: null }
    : { expanded: false, split: (height / total) * 100 };
}
