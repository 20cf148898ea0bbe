import type { ChatMessage } from '#shared/chatMessage';
import { profileStore } from '../link/profileStore';
import { clearPlay, setPlay } from '../stores/playing';

/** A past game as stored in the chat. */
export type PlayedGame = NonNullable<Extract<ChatMessage['event'], { kind: 'play' }>['chess']>;

export const useReplays = profileStore<Readonly<Partial<Record<string, PlayedGame>>>>({});

/** Shows a past game above the chat, in front of any other game. */
export function openReplay(characterId: string, game: PlayedGame): void {
  useReplays.setState({ [characterId]: game });
  const play = { characterId, game: 'chess-replay' };
  const end = () => {
    clearPlay(play);
    useReplays.setState({ [characterId]: undefined });
  };
  setPlay({ ...play, stage: 'open', isInFront: true, end });
}
