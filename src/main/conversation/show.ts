import type { ChatMessage } from '#shared/chatMessage';
import type { SpeechContext } from '#shared/chatTurn';
import { IpcChannel } from '#shared/ipc/contract';
import { pushTo } from '../windows/push';

/** Shows a row that was stored; `speech` tells how a companion's line on a call is said. */
export type Show = (row: ChatMessage, speech?: SpeechContext) => void;

/**
 * Has the main window show a companion's rows, and speak those of a call. `answers` is what she
 * answers there. Not the page that asked: her answer may outlive its window, and show in the next one.
 */
export const showIn =
  (characterId: string, answers?: string): Show =>
  (message, speech) => {
    const spoken = speech && { speech, answers };
    pushTo('main', IpcChannel.chat.message, { characterId, message, ...spoken });
  };
