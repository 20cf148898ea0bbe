import type { ChatMessage } from '#shared/chatMessage';
import { profileStore } from '../link/profileStore';
import { clearPlay, setPlay } from '../stores/playing';

/** A game of the past, as the chat keeps it. */
export type PlayedGame = NonNullable<Extract<ChatMessage['event'], { kind: 'play' }>['chess']>;

export const useReplays = profileStore<Readonly<Partial<Record<string, PlayedGame>>>>({});

/** Shows a game of the past above the chat, over whatever else there is. */
export function openReplay(characterId: string, game: PlayedGame): void {
  useReplays.setState({ [characterId]: game });
  const play = { characterId, game: 'chess-replay' };
  const end = () => {
    clearPlay(play);
    useReplays.setState({ [characterId]: undefined });
  };
  setPlay({ ...play, stage: 'open', isInFront: true, end });
}
