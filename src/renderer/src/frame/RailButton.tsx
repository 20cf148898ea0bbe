import type { ReactNode } from 'react';
import styles from './RailButton.module.css';

interface RailButtonProps {
  /** The tip beside the button, and its name unless `label` says more. */
  title: string;
  label?: string;
  active: boolean;
  onClick: () => void;
  dataTutorial?: string;
  children: ReactNode;
}

export function RailButton({
  title,
  label = title,
  active,
  onClick,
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
      aria-current={active ? 'page' : undefined}
      onClick={onClick}
    >
      {children}
    </button>
  );
}
