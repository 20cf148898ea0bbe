import { CORNERS, type Corner } from '#shared/calls';
import styles from './Corners.module.css';
import { followDrag } from './drag';

const OPPOSITE = { tl: 'br', tr: 'bl', bl: 'tr', br: 'tl' } as const;

interface CornersProps {
  /** Called with the new size. The corner `anchor` stays in place. */
  onPull: (size: { width: number; height: number }, anchor: Corner, isFinal: boolean) => void;
}

/** Handles in the corners that resize a floating window. */
export function Corners({ onPull }: CornersProps) {
  return CORNERS.map((corner) => (
    <i
      key={corner}
      className={styles.corner}
      data-corner={corner}
      onPointerDown={(event) => {
        event.stopPropagation();
        const { innerWidth, innerHeight } = window;
        const resize = (isFinal: boolean) => (dx: number, dy: number) => {
          const width = innerWidth + (corner.endsWith('r') ? dx : -dx);
          const height = innerHeight + (corner.startsWith('b') ? dy : -dy);
          onPull({ width, height }, OPPOSITE[corner], isFinal);
        };
        followDrag(event, { onMove: resize(false), onEnd: resize(true) });
      }}
    />
  ));
}
