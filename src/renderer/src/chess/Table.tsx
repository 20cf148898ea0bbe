import type { ReactNode } from 'react';
import type { ChessState } from '#shared/chess/state';
import { useT } from '../i18n/lang';
import { Piece } from './board/Piece';
import { capturedIn, other, type PieceType } from './board/squares';
import styles from './Table.module.css';

interface TableProps {
  label: string;
  /** The board itself. */
  board: ReactNode;
  /** What can be done with it. */
  controls: ReactNode;
  /** Who sits across, or whose turn it is. */
  across: ReactNode;
  /** The pieces that both have lost in this position. */
  fen: string;
  player: ChessState['playerColor'];
  /** The score sheet. */
  children: ReactNode;
}

/** The board in the middle, and around it what two players have beside them. */
export function Table({ label, board, controls, across, fen, player, children }: TableProps) {
  return (
    <section className={styles.table} aria-label={label}>
      {board}
      <div className={styles.side}>
        {controls}
        <Taken fen={fen} by={other(player)} />
      </div>
      <div className={styles.near}>
        <Taken fen={fen} by={player} />
      </div>
      <div className={styles.across}>{across}</div>
      {children}
    </section>
  );
}

/** What a side has taken, and by how much it is ahead. */
function Taken({ fen, by }: { fen: string; by: ChessState['playerColor'] }) {
  const t = useT();
  const { lead, ...lost } = capturedIn(fen);
  const pieces = lost[other(by)];
  if (pieces.length === 0) return null;
  const ahead = by === 'w' ? lead : -lead;
  const key = (type: PieceType, i: number) => `${type}${i}`;
  return (
    <div
      className={styles.taken}
      role="img"
      aria-label={by === 'w' ? t('Captured by white') : t('Captured by black')}
    >
      {pieces.map((type, i) => (
        <Piece key={key(type, i)} code={`${other(by)}${type}`} className={styles.lost} />
      ))}
      {ahead > 0 && <span>+{ahead}</span>}
    </div>
  );
}
