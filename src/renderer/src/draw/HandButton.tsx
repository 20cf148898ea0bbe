import type { ComponentProps } from 'react';
import { useT } from '../i18n/lang';
import { leaveDraw } from './drawStore';
import styles from './HandButton.module.css';
import { SquiggleFrame, SquiggleHighlight, SquiggleUnderline } from './Squiggle';

interface HandButtonProps extends ComponentProps<'button'> {
  seed: string;
  /** "underlined" has a line below the text, "bare" has none. */
  look?: 'framed' | 'round' | 'underlined' | 'bare';
  /** Shows the marker permanently. */
  isOn?: boolean;
}

/** A button with a hand-drawn frame. */
export function HandButton({ seed, look = 'framed', isOn, children, ...props }: HandButtonProps) {
  const shape = look === 'round' ? 'ellipse' : 'rect';
  return (
    <button
      type="button"
      {...props}
      className={`${styles.button} ${props.className ?? ''}`}
      data-look={look}
      data-on={isOn || undefined}
    >
      {look !== 'underlined' && <SquiggleHighlight seed={`${seed}-hl`} shape={shape} />}
      {(look === 'framed' || look === 'round') && <SquiggleFrame seed={seed} shape={shape} />}
      <span>{children}</span>
      {look === 'underlined' && <SquiggleUnderline seed={seed} />}
    </button>
  );
}

/** A button in the corner that leaves the game. */
export function Leave({ characterId, seed }: { characterId: string; seed: string }) {
  const t = useT();
  return (
    <HandButton
      look="bare"
      seed={seed}
      className={styles.leave}
      aria-label={t('Leave Draw!')}
      data-tip={t('Leave')}
      onClick={() => void leaveDraw(characterId)}
    >
      x
    </HandButton>
  );
}
