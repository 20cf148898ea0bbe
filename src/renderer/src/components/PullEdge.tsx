import { type KeyboardEvent, type PointerEvent, useRef } from 'react';
import styles from './PullEdge.module.css';

const KEY_STEP_PX = 24;

interface PullEdgeProps {
  'aria-label': string;
  /** Which way makes what it belongs to higher. */
  grows: 'up' | 'down';
  /** Of the whole, in percent. */
  value: number;
  /** How high that is now, in pixels. */
  height: () => number;
  onPull: (height: number) => void;
  /** A double click. */
  onReset?: () => void;
}

/** A hairline between two parts of the window, by which one of them is made higher or lower. */
export function PullEdge({ grows, value, height, onPull, onReset, ...rest }: PullEdgeProps) {
  const from = useRef<{ y: number; height: number }>(undefined);
  const way = grows === 'down' ? 1 : -1;

  function onPointerDown({ currentTarget, pointerId, clientY }: PointerEvent) {
    currentTarget.setPointerCapture(pointerId);
    from.current = { y: clientY, height: height() };
  }
  function onPointerMove({ clientY }: PointerEvent) {
    if (from.current) onPull(from.current.height + way * (clientY - from.current.y));
  }
  function onKeyDown(event: KeyboardEvent) {
    const step = { ArrowUp: -KEY_STEP_PX, ArrowDown: KEY_STEP_PX }[event.key];
    if (!step) return;
    event.preventDefault();
    onPull(height() + way * step);
  }
  return (
    // biome-ignore lint/a11y/useSemanticElements: an `hr` can't be moved
    <div
      {...rest}
      role="separator"
      tabIndex={0}
      className={styles.edge}
      aria-orientation="horizontal"
      aria-valuenow={Math.round(value)}
      onPointerDown={onPointerDown}
      onPointerMove={onPointerMove}
      onLostPointerCapture={() => {
        from.current = undefined;
      }}
      onDoubleClick={onReset}
      onKeyDown={onKeyDown}
    />
  );
}
