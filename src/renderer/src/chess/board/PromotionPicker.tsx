import type { Colour } from '#shared/chess/state';
import { useT } from '../../i18n/lang';
import styles from './Board.module.css';
import { Piece } from './Piece';
import { PIECE_NAMES } from './words';

interface PromotionPickerProps {
  colour: Colour;
  onPick: (piece: string) => void;
  onClose: () => void;
}

/** Asks what a pawn becomes that has crossed the board. */
export function PromotionPicker({ colour, onPick, onClose }: PromotionPickerProps) {
  const t = useT();
  return (
    <div className={styles.over}>
      <button
        type="button"
        className={styles.scrim}
        tabIndex={-1}
        aria-hidden="true"
        onPointerDown={onClose}
      />
      <div
        className={styles.picker}
        data-tone="paper"
        role="dialog"
        aria-label={t('Promote to')}
        onKeyDown={(event) => {
          if (event.key !== 'Escape') return;
          event.stopPropagation();
          onClose();
        }}
      >
        <h3>{t('Promote to')}</h3>
        <div>
          {(['q', 'n', 'r', 'b'] as const).map((piece, i) => (
            <button
              key={piece}
              type="button"
              // biome-ignore lint/a11y/noAutofocus: it asks for an answer
              autoFocus={i === 0}
              aria-label={t('Promote to {piece}', { piece: t(PIECE_NAMES[piece]) })}
              onClick={() => onPick(piece)}
            >
              <Piece code={`${colour}${piece}`} />
            </button>
          ))}
        </div>
      </div>
    </div>
  );
}
