import { type CSSProperties, type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import type { Box } from '#shared/entrance/box';
import { clamp } from '#shared/numbers';
import styles from './SpeechBubble.module.css';

const GAP = 14;
const MARGIN = 12;
const TAIL_MARGIN = 16;

interface Size {
  w: number;
  h: number;
}

/** Above her head, or over her where there is no room; `tail` points at her from its left edge. */
export function placeBubble(her: Box, { w, h }: Size, area: Box) {
  const middle = her.x + her.w / 2;
  const left = Math.max(area.x + MARGIN, Math.min(middle - w / 2, area.x + area.w - w - MARGIN));
  const above = her.y - GAP - h;
  const top = above >= area.y + MARGIN ? above : her.y + GAP;
  return {
    left,
    top,
    tail: clamp(middle - left, TAIL_MARGIN, Math.max(TAIL_MARGIN, w - TAIL_MARGIN)),
  };
}

/** What she says, beside her head. */
export function SpeechBubble({ text, her, area }: { text: ReactNode; her: Box; area: Box }) {
  const bubble = useRef<HTMLParagraphElement>(null);
  const [size, setSize] = useState<Size | null>(null);
  useLayoutEffect(() => {
    if (!bubble.current) return;
    const { offsetWidth: w, offsetHeight: h } = bubble.current;
    if (w !== size?.w || h !== size.h) setSize({ w, h });
  });
  const place = size && placeBubble(her, size, area);
  const style = place
    ? { left: place.left, top: place.top, '--tail': `${place.tail}px` }
    : { visibility: 'hidden' };
  return (
    <p ref={bubble} className={styles.bubble} style={style as CSSProperties} role="status">
      {text}
    </p>
  );
}
