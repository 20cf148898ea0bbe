import type { CSSProperties, KeyboardEvent, PointerEvent } from 'react';
import { clamp } from '#shared/numbers';
import styles from './ColourPlane.module.css';

const ARROWS: Record<string, [right: number, down: number]> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
};

interface ColourPlaneProps {
  /** The thumb's position, as fractions from the upper left. */
  at: readonly [x: number, y: number];
  colour: string;
  background: string;
  height: number;
  onPoint: (x: number, y: number) => void;
  /** Called for an arrow key. With Shift, `isLong` is true. */
  onStep: (right: number, down: number, isLong: boolean) => void;
  /** Called for "Home" and "End". */
  onEdge?: (isEnd: boolean) => void;
  /** Called when the user releases the thumb. */
  onEnd: () => void;
  'aria-label': string;
  'aria-valuemax': number;
  now: number;
  'aria-valuetext'?: string;
}

/** A field of colours with a thumb for the pointer and the arrow keys. */
export function ColourPlane({
  at: [x, y],
  colour,
  background,
  height,
  onPoint,
  onStep,
  onEdge,
  onEnd,
  now,
  ...rest
}: ColourPlaneProps) {
  function point({ currentTarget, clientX, clientY }: PointerEvent) {
    const box = currentTarget.getBoundingClientRect();
    const share = (distance: number, length: number) => clamp(distance / length, 0, 1);
    onPoint(share(clientX - box.left, box.width), share(clientY - box.top, box.height));
  }
  function press(event: KeyboardEvent) {
    const arrow = ARROWS[event.key];
    const isEdge = onEdge && (event.key === 'Home' || event.key === 'End');
    if (!arrow && !isEdge) return;
    event.preventDefault();
    if (arrow) onStep(...arrow, event.shiftKey);
    else onEdge?.(event.key === 'End');
  }
  return (
    <div
      {...rest}
      role="slider"
      tabIndex={0}
      aria-valuemin={0}
      aria-valuenow={now}
      className={styles.plane}
      style={{ height, background }}
      onPointerDown={(event) => {
        if (event.button !== 0) return;
        event.currentTarget.setPointerCapture(event.pointerId);
        point(event);
      }}
      onPointerMove={(event) => {
        if (event.currentTarget.hasPointerCapture(event.pointerId)) point(event);
      }}
      onLostPointerCapture={onEnd}
      onKeyDown={press}
      onKeyUp={({ key }) => {
        if (key in ARROWS || key === 'Home' || key === 'End') onEnd();
      }}
    >
      <span
        className={styles.thumb}
        style={{ '--x': x, '--y': y, background: colour } as CSSProperties}
      />
    </div>
  );
}
