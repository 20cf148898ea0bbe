import type { ReactNode } from 'react';
import styles from './RailButton.module.css';

interface RailButtonProps {
  /** The tip beside the button. Also its name, unless `label` is set. */
  title: string;
  label?: string;
  active: boolean;
  /** The keyboard shortcut. */
  keys?: string;
  onClick: () => void;
  /** Called when the button is hovered or focused. */
  onApproach?: () => void;
  dataTutorial?: string;
  children: ReactNode;
}

export function RailButton({
  title,
  label = title,
  active,
  keys,
  onClick,
  onApproach,
  dataTutorial,
  children,
}: RailButtonProps) {
  return (
    <button
      type="button"
      className={styles.button}
      data-tip={title}
      data-tip-at="beside"
      data-tutorial={dataTutorial}
      aria-label={label}
      aria-keyshortcuts={keys}
      aria-current={active ? 'page' : undefined}
      onClick={onClick}
      onPointerEnter={onApproach}
      onFocus={onApproach}
    >
      {children}
    </button>
  );
}
