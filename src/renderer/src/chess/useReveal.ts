import { useEffect } from 'react';
import type { ChessState } from '#shared/chess/state';
import { useVoiceStore } from '../call/controller/voiceStore';
import { reveal } from './chessStore';

/** The time to read or hear what she has said about the move. */
const SETTLE_MS = 2000;
/** After this time, she moves in any case. */
const MAX_WAIT_MS = 30_000;

/** Shows the companion's move after she has finished speaking. */
export function useReveal(game: ChessState | undefined, isWriting: boolean): void {
  const characterId = game?.characterId ?? '';
  const uci = game?.status === 'active' ? game.pendingAiMove?.uci : undefined;
  const isOnCall = useVoiceStore(({ participants }) => participants.includes(characterId));
  const isSpeaking = useVoiceStore(({ speaking }) => speaking);
  const isBusy = isOnCall ? isSpeaking : isWriting;
  useEffect(() => {
    if (!uci) return;
    const timer = setTimeout(() => reveal(characterId, uci), MAX_WAIT_MS);
    return () => clearTimeout(timer);
  }, [characterId, uci]);
  useEffect(() => {
    if (!uci || isBusy) return;
    const timer = setTimeout(() => reveal(characterId, uci), SETTLE_MS);
    return () => clearTimeout(timer);
  }, [characterId, uci, isBusy]);
}
