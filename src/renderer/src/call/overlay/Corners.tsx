import { CORNERS, type Corner } from '#shared/calls';
import styles from './Corners.module.css';
import { followDrag } from './drag';

const OPPOSITE = { tl: 'br', tr: 'bl', bl: 'tr', br: 'tl' } as const;

interface CornersProps {
  /** How large the window is to be; the corner `anchor` stays where it is. */
  onPull: (size: { width: number; height: number }, anchor: Corner, isFinal: boolean) => void;
}

/** Handles to make a floating window larger or smaller. */
export function Corners({ onPull }: CornersProps) {
  return CORNERS.map((corner) => (
    <i
      key={corner}
      className={styles.corner}
      data-corner={corner}
      onPointerDown={(event) => {
        event.stopPropagation();
        const { innerWidth, innerHeight } = window;
        const pull = (isFinal: boolean) => (dx: number, dy: number) => {
          const width = innerWidth + (corner.endsWith('r') ? dx : -dx);
          const height = innerHeight + (corner.startsWith('b') ? dy : -dy);
          onPull({ width, height }, OPPOSITE[corner], isFinal);
        };
        followDrag(event, { onMove: pull(false), onEnd: pull(true) });
      }}
    />
  ));
}
