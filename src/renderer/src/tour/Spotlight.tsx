import styles from './Spotlight.module.css';
import { type Box, grown } from './useTargets';

const PADDING = 8;

interface SpotlightProps {
  /** The highlighted things, the main one first. */
  boxes: readonly Box[];
  /** The ring touches the main thing, without padding. */
  isTight?: boolean;
  /** The window isn't darkened, and everything can be clicked. */
  isLight?: boolean;
  onClick: () => void;
}

/** Darkens the window around the things that the guide points at. */
export function Spotlight({ boxes: [main, ...others], isTight, isLight, onClick }: SpotlightProps) {
  const hole = main && grown(main, isTight ? 0 : PADDING);
  return (
    <>
      {!isLight && (
        // biome-ignore lint/a11y/noStaticElementInteractions: the guide's words are a button
        // biome-ignore lint/a11y/useKeyWithClickEvents: the guide's words are a button
        <div className={styles.pane} data-dark={!hole} onClick={onClick} />
      )}
      {hole && <div className={styles.ring} style={hole} data-light={isLight || undefined} />}
      {others.map((box) => (
        <div
          key={`${box.left} ${box.top}`}
          className={styles.ring}
          style={grown(box, PADDING)}
          data-faint
        />
      ))}
    </>
  );
}
