import type { ChessState } from '#shared/chess/state';
import { CompanionFace } from '../games/CompanionFace';
import { useT } from '../i18n/lang';

interface AcrossProps {
  game: ChessState;
  characterId: string;
  name: string;
  /** The chat is hidden, and her place beside it. */
  showsFace?: boolean;
  /** She is making her move. */
  isMoving?: boolean;
}

/** At the far side of the table: her, whose turn it is, and how strong she plays. */
export function Across({ game, characterId, name, showsFace, isMoving }: AcrossProps) {
  const t = useT();
  const { status, aiThinking, aiElo, turn, playerColor } = game;
  const isThinking = aiThinking && !isMoving;
  return (
    <>
      {showsFace && <CompanionFace characterId={characterId} looksDown={aiThinking} />}
      {status === 'active' && (
        <b role="status" data-thinking={isThinking || undefined}>
          {isThinking
            ? t('{name} is thinking…', { name })
            : turn === playerColor
              ? t('Your move')
              : t("{name}'s move", { name })}
        </b>
      )}
      <span>{t('Elo ~{elo}', { elo: aiElo })}</span>
    </>
  );
}
