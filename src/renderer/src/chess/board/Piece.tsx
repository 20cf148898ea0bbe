import { GLYPHS } from './glyphs';
import styles from './Piece.module.css';
import { colourOf, type PieceCode, typeOf } from './squares';

/** A small drawing of a piece that fills its parent. */
export function Piece({ code, className = '' }: { code: PieceCode; className?: string }) {
  const { shape, lines } = GLYPHS[typeOf(code)];
  return (
    <svg
      className={`${styles.piece} ${className}`}
      data-side={colourOf(code)}
      viewBox="0 0 45 45"
      aria-hidden="true"
    >
      <path d={shape} />
      <path d={lines} />
    </svg>
  );
}
