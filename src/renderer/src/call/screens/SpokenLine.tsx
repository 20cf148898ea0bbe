import { useLayoutEffect, useRef } from 'react';
import { colon } from '../../i18n/sentences';

interface SpokenLineProps {
  className?: string;
  /** Where there are several, who says it. */
  speaker?: string;
  children: string;
}

/** What somebody says, in a box that is no wider than the longest of its rows. */
export function SpokenLine({ className, speaker, children }: SpokenLineProps) {
  const line = useRef<HTMLParagraphElement>(null);
  // Also when the box may have changed around it.
  useLayoutEffect(() => {
    const { current: box } = line;
    if (!box) return;
    hug(box);
    void document.fonts?.ready.then(() => hug(box));
  });
  return (
    <p ref={line} className={className}>
      {speaker && <b>{speaker + colon()}</b>}
      {children}
    </p>
  );
}

function hug(box: HTMLElement): void {
  box.style.width = '';
  const rows = document.createRange();
  rows.selectNodeContents(box);
  const { paddingLeft, paddingRight } = getComputedStyle(box);
  const padding = Number.parseFloat(paddingLeft) + Number.parseFloat(paddingRight);
  box.style.width = `${Math.ceil(rows.getBoundingClientRect().width + padding)}px`;
}
