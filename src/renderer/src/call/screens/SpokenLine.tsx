import { useLayoutEffect, useRef } from 'react';
import { colon } from '../../i18n/sentences';

interface SpokenLineProps {
  className?: string;
  /** The speaker's name, if there are several companions. */
  speaker?: string;
  children: string;
}

/** A spoken line in a box that is no wider than its longest row. */
export function SpokenLine({ className, speaker, children }: SpokenLineProps) {
  const line = useRef<HTMLParagraphElement>(null);
  // Runs after every render, because the space may have changed.
  useLayoutEffect(() => {
    const { current: box } = line;
    if (!box) return;
    shrinkToText(box);
    void document.fonts?.ready.then(() => shrinkToText(box));
  });
  return (
    <p ref={line} className={className}>
      {speaker && <b>{speaker + colon()}</b>}
      {children}
    </p>
  );
}

function shrinkToText(box: HTMLElement): void {
  box.style.width = '';
  const rows = document.createRange();
  rows.selectNodeContents(box);
  const { paddingLeft, paddingRight } = getComputedStyle(box);
  const padding = Number.parseFloat(paddingLeft) + Number.parseFloat(paddingRight);
  box.style.width = `${Math.ceil(rows.getBoundingClientRect().width + padding)}px`;
}
