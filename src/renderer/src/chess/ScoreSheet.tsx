import { Children, type KeyboardEvent, type ReactNode, useEffect, useRef } from 'react';
import type { Ply } from '#shared/chess/state';
import { clamp } from '#shared/numbers';
import { TextButton } from '../components/TextButton';
import { useT } from '../i18n/lang';
import { changeLook, useLook } from './board/boardStore';
import styles from './ScoreSheet.module.css';

/** The sheet has two moves a line. */
const STEPS: Readonly<Partial<Record<string, number>>> = {
  ArrowLeft: -1,
  ArrowRight: 1,
  ArrowUp: -2,
  ArrowDown: 2,
};

interface ScoreSheetProps {
  board: string;
  history: readonly Ply[];
  /** What it says before the first move. */
  empty: string;
  /** Leads from the past to the latest position. */
  back: string;
  /** Offers, the result and what follows. */
  children?: ReactNode;
}

/** The moves on paper. Each shows its position. */
export function ScoreSheet({ board, history, empty, back, children }: ScoreSheetProps) {
  const t = useT();
  const moves = useRef<HTMLOListElement>(null);
  const { viewed } = useLook(board);
  const isLive = viewed === null;
  const notes = Children.toArray(children).length;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new move is written below the last, and a note takes room
  useEffect(() => {
    if (isLive) moves.current?.scrollTo({ top: moves.current.scrollHeight });
    else moves.current?.querySelector('[aria-current]')?.scrollIntoView({ block: 'nearest' });
  }, [viewed, history.length, notes]);

  const last = history.length - 1;
  const shown = viewed ?? last;
  // Whoever goes to the last move is back in the present, and can play on.
  const show = (index: number) =>
    changeLook(board, { viewed: index < last ? index : null, selected: null });

  function step(event: KeyboardEvent<HTMLElement>): void {
    const by = STEPS[event.key];
    if (!by || event.altKey || event.ctrlKey || event.metaKey) return;
    event.preventDefault();
    event.stopPropagation();
    const next = clamp(shown + by, 0, last);
    show(next);
    event.currentTarget.querySelectorAll('button')[next]?.focus();
  }

  const cell = (index: number) => {
    const ply = history[index];
    if (!ply) return <span />;
    const isShown = index === shown;
    return (
      <button
        type="button"
        // One stop for the Tab key, however long the game is.
        tabIndex={isShown ? 0 : -1}
        aria-current={isShown || undefined}
        onClick={() => show(index)}
      >
        {ply.san}
      </button>
    );
  };
  return (
    <aside className={styles.sheet} data-tone="paper" aria-label={t('Moves')}>
      {history.length === 0 ? (
        <p className={styles.empty}>{empty}</p>
      ) : (
        <ol ref={moves} className={styles.moves} onKeyDown={step}>
          {Array.from({ length: Math.ceil(history.length / 2) }, (_, i) => i).map((i) => (
            <li key={i}>
              <span className={styles.number}>{i + 1}.</span>
              {cell(2 * i)}
              {cell(2 * i + 1)}
            </li>
          ))}
        </ol>
      )}
      {!isLive && (
        <TextButton className={styles.back} onClick={() => changeLook(board, { viewed: null })}>
          {back}
        </TextButton>
      )}
      {children}
    </aside>
  );
}

interface NoteProps {
  title: string;
  detail?: string;
  /** What comes of it. */
  hint?: string | false;
  /** What can be answered to it. */
  children?: ReactNode;
}

/** A word at the foot of the sheet; one with a detail is how the game has ended. */
export const Note = ({ title, detail, hint, children }: NoteProps) => (
  <div className={styles.note}>
    <div role="status">
      {detail === undefined ? (
        <>
          <b>{title}</b>
          {hint && <p>{hint}</p>}
        </>
      ) : (
        <>
          <h3>{title}</h3>
          <p>{detail}</p>
        </>
      )}
    </div>
    {children && <div className={styles.answers}>{children}</div>}
  </div>
);
