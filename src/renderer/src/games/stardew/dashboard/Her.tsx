import type { StardewSnapshot } from '#shared/stardew/snapshot';
import { useT } from '../../../i18n/lang';
import { useCompanion } from '../../../stores/companions';
import { HerFace } from '../../HerFace';
import styles from './Her.module.css';

/** Who she is, where she stands, and what she holds. */
export function Her({ characterId, location, x, y, sleeping, held }: StardewSnapshot) {
  const t = useT();
  const name = useCompanion(characterId)?.name ?? t('Companion');
  return (
    <section className={styles.her} aria-label={t('Companion')}>
      <HerFace characterId={characterId} size={122} square />
      <div>
        <b>{name}</b>
        <span>
          {location} {x}, {y}
          {sleeping && ` ${t('resting')}`}
        </span>
        <span>{held ? t('Holding {item}', { item: held }) : t('Empty hands')}</span>
      </div>
    </section>
  );
}
