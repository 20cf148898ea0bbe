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

/** Above her head, or over her where there is no room; `tail` points at her from its left edge. */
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

/** Makes a text that was broken no wider than its longest line. */
function fitLines(element: HTMLElement): void {
  element.style.width = '';
  const words = document.createRange();
  // Measure each block's words: the block itself is as wide as the bubble.
  const widths = (element.childElementCount > 1 ? [...element.children] : [element]).flatMap(
    (said) => {
      words.selectNodeContents(said);
      return [...words.getClientRects()].map(({ width }) => width);
    },
  );
  // Its own measures grow while it appears.
  const growth = element.getBoundingClientRect().width / element.offsetWidth || 1;
  const longest = Math.max(0, ...widths) / growth;
  const { paddingLeft, paddingRight } = getComputedStyle(element);
  const padding = Number.parseFloat(paddingLeft) + Number.parseFloat(paddingRight);
  if (longest > 0) element.style.width = `${Math.ceil(longest + padding) + 1}px`;
}

/** What she says, beside her head. */
export function SpeechBubble({ text, her, area }: { text: ReactNode; her: Rect; area: Rect }) {
  const bubble = useRef<HTMLParagraphElement>(null);
  const [size, setSize] = useState<Size | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another text breaks elsewhere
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
      // Only what is new is read out.
      aria-atomic="false"
    >
      {text}
    </p>
  );
}
