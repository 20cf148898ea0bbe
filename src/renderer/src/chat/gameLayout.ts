import { clamp } from '#shared/numbers';

/** How a game and the chat below share the window. */
export interface GameLayout {
  /** The game covers the chat. */
  expanded: boolean;
  /** The game's height in percent; `null` until the user resizes it. */
  split: number | null;
}

const STORAGE_KEY = 'kez.gameLayout';
const MIN_GAME_PX = 180;
/** If the chat would get lower than this, hide it. */
const MIN_CHAT_PX = 96;

export const DEFAULT_GAME_LAYOUT: GameLayout = { expanded: false, split: null };

export function readGameLayout(): GameLayout {
  try {
    const { expanded, split } = JSON.parse(localStorage.getItem(STORAGE_KEY) ?? '');
    const isValid = typeof split === 'number' && split > 0 && split < 100;
    return { expanded: expanded === true, split: isValid ? split : null };
  } catch {
    return DEFAULT_GAME_LAYOUT;
  }
}

export function writeGameLayout(layout: GameLayout): void {
  try {
    localStorage.setItem(STORAGE_KEY, JSON.stringify(layout));
  } catch {
    // If it can't be stored, the layout lasts until the window closes.
  }
}

/** Returns the layout after the user has dragged the game's edge to `px`, of `total` for both. */
export function splitAt(px: number, total: number): GameLayout {
  const height = clamp(px, MIN_GAME_PX, Math.max(MIN_GAME_PX, total));
  return total - height < MIN_CHAT_PX
    ? { expanded: true, split: null }
    : { expanded: false, split: (height / total) * 100 };
}
