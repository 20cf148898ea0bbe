import styles from './Spotlight.module.css';
import { type Box, grown } from './useTargets';

const PAD = 8;

interface SpotlightProps {
  /** What is in the light, the main thing first. */
  boxes: readonly Box[];
  /** The ring lies on the edge of the main thing. */
  isTight?: boolean;
  /** Nothing is dark, and everything can be clicked. */
  isLight?: boolean;
  onClick: () => void;
}

/** Darkens the window but for what the guide points at. */
export function Spotlight({ boxes: [main, ...others], isTight, isLight, onClick }: SpotlightProps) {
  const hole = main && grown(main, isTight ? 0 : PAD);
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
          style={grown(box, PAD)}
          data-faint
        />
      ))}
    </>
  );
}
