import type { ReactNode } from 'react';
import { useT } from '../../i18n/lang';
import { useCompanion } from '../../stores/companions';
import { CompanionFace } from '../CompanionFace';
import styles from './Fare.module.css';

interface FareProps {
  characterId: string;
  /** Lines on who she is there. */
  her: ReactNode;
  /** What she carries. */
  inventory: ReactNode;
  /** She has no body at the moment, and this is how the last one fared. */
  isGone?: boolean;
  /** Her gauges, and the game's clock. */
  children: ReactNode;
}

/** How a companion fares in a game: her state and herself, above what she carries. */
export function Fare({ characterId, her, inventory, isGone, children }: FareProps) {
  const t = useT();
  const name = useCompanion(characterId)?.name ?? t('Companion');
  return (
    <div className={styles.fare} data-gone={isGone || undefined}>
      <div className={styles.state}>
        {children}
        <section className={styles.her} aria-label={t('Companion')}>
          <CompanionFace characterId={characterId} size={112} square />
          <div>
            <b>{name}</b>
            {her}
          </div>
        </section>
      </div>
      {inventory}
    </div>
  );
}
