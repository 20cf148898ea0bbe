import { type CSSProperties, type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import type { Rect } from '#shared/entrance/rect';
import { clamp } from '#shared/numbers';
import styles from './SpeechBubble.module.css';

const GAP = 14;
const MARGIN = 12;
const TAIL_MARGIN = 16;

interface Size {
  w: number;
  h: number;
}

/**
 * Places the bubble above the companion's head, or over her if there is no room. `tail` is the
 * position of its pointer, from its left edge.
 */
export function placeBubble(her: Rect, { w, h }: Size, area: Rect) {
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

/** Shrinks a wrapped text to the width of its longest line. */
function fitLines(element: HTMLElement): void {
  element.style.width = '';
  const range = document.createRange();
  // Measure the text in each block: the block itself is as wide as the bubble.
  const widths = (element.childElementCount > 1 ? [...element.children] : [element]).flatMap(
    (block) => {
      range.selectNodeContents(block);
      return [...range.getClientRects()].map(({ width }) => width);
    },
  );
  // The bubble grows while it appears, so correct the measured widths.
  const growth = element.getBoundingClientRect().width / element.offsetWidth || 1;
  const longest = Math.max(0, ...widths) / growth;
  const { paddingLeft, paddingRight } = getComputedStyle(element);
  const padding = Number.parseFloat(paddingLeft) + Number.parseFloat(paddingRight);
  if (longest > 0) element.style.width = `${Math.ceil(longest + padding) + 1}px`;
}

/** The companion's line beside her head. */
export function SpeechBubble({ text, her, area }: { text: ReactNode; her: Rect; area: Rect }) {
  const bubble = useRef<HTMLParagraphElement>(null);
  const [size, setSize] = useState<Size | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another text wraps differently
  useLayoutEffect(() => {
    if (bubble.current) fitLines(bubble.current);
  }, [text]);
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
    <p
      ref={bubble}
      className={styles.bubble}
      style={style as CSSProperties}
      role="status"
      // Screen readers read only new parts.
      aria-atomic="false"
    >
      {text}
    </p>
  );
}
