import { type CSSProperties, type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { leadIn } from './leadIn';
import styles from './ModalShell.module.css';
import { useModality } from './modality';

const TIER_Z = { base: 1000, stacked: 1100, recovery: 1200 } as const;

type ModalShellProps = ({ title: string } | { title?: undefined; 'aria-label': string }) & {
  /** In pixels; a smaller window makes the dialog narrower. */
  width?: number;
  escClose?: boolean;
  scrimClose?: boolean;
  /** "stacked" lies over another dialog, "recovery" over everything. */
  tier?: keyof typeof TIER_Z;
  /** In the lower left corner, with all that lies behind in plain sight. */
  aside?: boolean;
  onClose?: () => void;
  /** Above the title, from edge to edge. */
  picture?: ReactNode;
  panelClassName?: string;
  /** The --paper and --ink of the ground that it was opened from, where that isn't the window's. */
  tone?: CSSProperties;
  children: ReactNode;
};

export function ModalShell({
  title,
  width = 380,
  escClose = true,
  scrimClose = false,
  tier = 'base',
  aside = false,
  onClose,
  picture,
  panelClassName = '',
  tone,
  children,
  ...rest
}: ModalShellProps) {
  const scrim = useRef<HTMLDivElement>(null);
  const panel = useRef<HTMLDivElement>(null);
  const [words, setWords] = useState('');
  useLayoutEffect(() => {
    const { current } = panel;
    if (!current) return;
    const read = () => setWords(leadIn(current));
    read();
    const changes = new MutationObserver(read);
    changes.observe(current, { childList: true, subtree: true, characterData: true });
    return () => changes.disconnect();
  }, []);
  useModality(scrim, TIER_Z[tier], escClose ? onClose : undefined);
  // A dialog over another one is named by its own heading, not by the one below.
  const titleId = tier === 'base' ? 'modal-shell-title' : `modal-shell-title-${tier}`;

  return createPortal(
    // biome-ignore lint/a11y/noStaticElementInteractions: Escape does the same by keyboard
    <div
      ref={scrim}
      className={styles.scrim}
      data-aside={aside || undefined}
      data-tone={tone && ''}
      style={{ ...tone, zIndex: `calc(${TIER_Z[tier]} + var(--kez-modal-lift, 0))` }}
      onMouseDown={(event) => {
        if (event.target !== event.currentTarget) return;
        event.preventDefault();
        // The second click of a double click was meant for what has opened the dialog.
        if (scrimClose && event.detail < 2) onClose?.();
      }}
    >
      <div
        {...rest}
        ref={panel}
        className={`${styles.panel} ${panelClassName}`}
        style={{ width }}
        role="dialog"
        aria-modal="true"
        aria-labelledby={title ? titleId : undefined}
        aria-description={words || undefined}
        tabIndex={-1}
      >
        {picture && <div className={styles.picture}>{picture}</div>}
        {title && (
          <h2 id={titleId} className={styles.title}>
            {title}
          </h2>
        )}
        {children}
      </div>
    </div>,
    document.body,
  );
}

/** The dialog's actions, and why one failed: they stay in sight while the rest scrolls. */
export function ModalFooter({ children }: { children: ReactNode }) {
  return <div className={styles.footer}>{children}</div>;
}
