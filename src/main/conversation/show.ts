import type { ChatMessage } from '#shared/chatMessage';
import type { SpeechContext } from '#shared/chatTurn';
import { IpcChannel } from '#shared/ipc/contract';
import { pushTo } from '../windows/push';

/** Shows a stored row. On a call, `speech` helps the voice with its tone. */
export type Show = (row: ChatMessage, speech?: SpeechContext) => void;

/**
 * Returns a function that shows a companion's rows in the main window, and speaks those of a call.
 * It works for a new window too. `answers` is the id of the user's line.
 */
export const showIn =
  (characterId: string, answers?: string): Show =>
  (message, speech) => {
    const spoken = speech && { speech, answers };
    pushTo('main', IpcChannel.chat.message, { characterId, message, ...spoken });
  };
