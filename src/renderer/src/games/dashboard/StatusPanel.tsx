import type { ReactNode } from 'react';
import { useT } from '../../i18n/lang';
import { useCompanion } from '../../stores/companions';
import { CompanionFace } from '../CompanionFace';
import styles from './StatusPanel.module.css';

interface StatusPanelProps {
  characterId: string;
  /** Lines about the character she plays. */
  details: ReactNode;
  /** The companion's inventory. */
  inventory: ReactNode;
  /** She has no body at the moment, so her last state is shown faded. */
  isGone?: boolean;
  /** Her gauges and the game's clock. */
  children: ReactNode;
}

/** A companion's state and portrait in a game, above her inventory. */
export function StatusPanel({
  characterId,
  details,
  inventory,
  isGone,
  children,
}: StatusPanelProps) {
  const t = useT();
  const name = useCompanion(characterId)?.name ?? t('Companion');
  return (
    <div className={styles.panel} data-gone={isGone || undefined}>
      <div className={styles.state}>
        {children}
        <section className={styles.her} aria-label={t('Companion')}>
          <CompanionFace characterId={characterId} size={112} square />
          <div>
            <b>{name}</b>
            {details}
          </div>
        </section>
      </div>
      {inventory}
    </div>
  );
}
