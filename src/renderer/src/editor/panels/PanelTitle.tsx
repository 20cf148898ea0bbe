import type { ReactNode } from 'react';
import { useEditorStore } from '../editorStore';
import styles from './PanelTitle.module.css';

/** The panel's name; a guided setup has words of its own there. */
export function PanelTitle({ children }: { children: ReactNode }) {
  const isGuided = useEditorStore(({ guide }) => guide !== null);
  return !isGuided && <h2 className={styles.title}>{children}</h2>;
}
