import type { Colour } from '#shared/chess/state';
import { msg } from '#shared/i18n/message';
import { useT } from '../../i18n/lang';
import styles from './Board.module.css';
import { Piece } from './Piece';

interface PromotionPickerProps {
  colour: Colour;
  onPick: (piece: string) => void;
  onClose: () => void;
}

const CHOICES = [
  ['q', msg('Promote to queen')],
  ['n', msg('Promote to knight')],
  ['r', msg('Promote to rook')],
  ['b', msg('Promote to bishop')],
] as const;

/** Asks which piece a pawn becomes on the last rank. */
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
          {CHOICES.map(([piece, label], i) => (
            <button
              key={piece}
              type="button"
              // biome-ignore lint/a11y/noAutofocus: it asks for an answer
              autoFocus={i === 0}
              aria-label={t(label)}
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
