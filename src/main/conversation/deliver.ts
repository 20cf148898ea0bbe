import type { ChatMessage } from '#shared/chatMessage';
import type { SpeechContext } from '#shared/chatTurn';
import { scopedTurnCurrent } from '../profile/barrier';
import { type Show, showIn } from './show';
import { storeRow } from './turns';

/** Stores and shows a companion's row. On a call, `speech` helps the voice with its tone. */
export type Deliver = (
  row: ChatMessage,
  speech: SpeechContext | undefined,
  signal: AbortSignal,
) => Promise<unknown>;

/** Delivers to the chat, and to the page that speaks on a call. */
export const intoChat =
  (characterId: string, show: Show = showIn(characterId)): Deliver =>
  async (row, speech) => {
    const stored = storeRow(characterId, row);
    // The chat shows only what is stored. On a call, the voice may start before that.
    if (!speech) await stored;
    // Another account may have opened while the row was stored.
    if (scopedTurnCurrent()) show(row, speech);
    await stored;
  };

/** Delivers the first words on a call. They are stored only once the user can hear them. */
export const onceConnected =
  (characterId: string, show: Show, connected: (signal: AbortSignal) => Promise<void>): Deliver =>
  async (row, speech, signal) => {
    if (scopedTurnCurrent()) show(row, speech);
    await connected(signal);
    await storeRow(characterId, row);
  };

/** Stores what a companion says in her room on the desktop. The chat doesn't show it. */
export const intoRoom =
  (characterId: string): Deliver =>
  (row) =>
    storeRow(characterId, { ...row, desktop: true });
