/*
 * Shows a companion's face and name beside her survivor, the item in her hand and her position.
 * The name comes from the companion store, with a general word if she isn't found there, and the
 * rest comes from the snapshot. Coordinates are rounded, so 12.6 appears as 13.
 */
import { dstItemLabel } from '#shared/dontstarve/items';
import type { DstSnapshot } from '#shared/dontstarve/snapshot';
import { dstSurvivor } from '#shared/dontstarve/survivors';
import { useT } from '../../../i18n/lang';
import { useCompanion } from '../../../stores/companions';
import { HerFace } from '../../HerFace';
import styles from './Her.module.css';

/** Who she is there, what she holds, and where she stands. */
export function Her({ characterId, prefab, held, x, z }: DstSnapshot) {
  const t = useT();
  const name = useCompanion(characterId)?.name ?? t('Companion');
  return (
    <section className={styles.her} aria-label={t('Companion')}>
      <HerFace characterId={characterId} size={112} square />
      <div>
        <b>{name}</b>
        <span>{t('as {survivor}', { survivor: dstSurvivor(prefab).name })}</span>
        <span>{held ? t('Holding {item}', { item: dstItemLabel(held) }) : t('Empty hands')}</span>
        <span>{t('at {x}, {z}', { x: Math.round(x), z: Math.round(z) })}</span>
      </div>
    </section>
  );
}
