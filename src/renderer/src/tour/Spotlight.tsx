import styles from './Spotlight.module.css';
import { type Box, grown } from './useTargets';

const PAD = 8;

interface SpotlightProps {
  /** What is in the light, the main thing first. */
  boxes: readonly Box[];
  /** The ring lies on the edge of the main thing. */
  isTight?: boolean;
  /** The main thing can be clicked. */
  isOpen?: boolean;
  onClick: () => void;
}

/** Darkens the window but for what the guide points at. */
export function Spotlight({ boxes: [main, ...others], isTight, isOpen, onClick }: SpotlightProps) {
  const hole = main && grown(main, isTight ? 0 : PAD);
  return (
    <>
      {panes(hole, isOpen).map((pane, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a pane is its side
        // biome-ignore lint/a11y/noStaticElementInteractions: the guide's words are a button
        // biome-ignore lint/a11y/useKeyWithClickEvents: the guide's words are a button
        <div key={i} className={styles.pane} style={pane} data-dark={!hole} onClick={onClick} />
      ))}
      {hole && <div className={styles.ring} style={hole} />}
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

/** Takes the clicks around the hole, above, below and at both sides; closed, the hole has one too. */
function panes(hole: Box | undefined, isOpen = false) {
  if (!hole) return [{ inset: 0 }];
  const { top, left, width, height } = hole;
  const beside = { top, height };
  return [
    { top: 0, left: 0, right: 0, height: Math.max(0, top) },
    { ...beside, left: 0, width: Math.max(0, left) },
    { ...beside, left: left + width, right: 0 },
    { top: top + height, left: 0, right: 0, bottom: 0 },
    ...(isOpen ? [] : [hole]),
  ];
}
