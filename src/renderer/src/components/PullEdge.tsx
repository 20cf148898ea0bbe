import { type KeyboardEvent, type PointerEvent, useRef } from 'react';
import styles from './PullEdge.module.css';

const KEY_STEP_PX = 24;

interface PullEdgeProps {
  'aria-label': string;
  /** The direction that makes the resized part higher. */
  grows: 'up' | 'down';
  /** The part's share of the whole, in percent. */
  value: number;
  /** Returns the part's current height in pixels. */
  height: () => number;
  onPull: (height: number) => void;
  /** Called for a double click. */
  onReset?: () => void;
}

/** A thin line between two parts of the window that resizes one of them. */
export function PullEdge({ grows, value, height, onPull, onReset, ...rest }: PullEdgeProps) {
  const dragStart = useRef<{ y: number; height: number }>(undefined);
  const direction = grows === 'down' ? 1 : -1;

  function onPointerDown({ currentTarget, pointerId, clientY }: PointerEvent) {
    currentTarget.setPointerCapture(pointerId);
    dragStart.current = { y: clientY, height: height() };
  }
  function onPointerMove({ clientY }: PointerEvent) {
    if (dragStart.current)
      onPull(dragStart.current.height + direction * (clientY - dragStart.current.y));
  }
  function onKeyDown(event: KeyboardEvent) {
    const step = { ArrowUp: -KEY_STEP_PX, ArrowDown: KEY_STEP_PX }[event.key];
    if (!step) return;
    event.preventDefault();
    onPull(height() + direction * step);
  }
  return (
    // biome-ignore lint/a11y/useSemanticElements: an `hr` can't be dragged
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
        dragStart.current = undefined;
      }}
      onDoubleClick={onReset}
      onKeyDown={onKeyDown}
    />
  );
}
