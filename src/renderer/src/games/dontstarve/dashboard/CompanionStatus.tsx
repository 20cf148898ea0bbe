/*
 * Renders three spans without a wrapper, so the parent decides their layout; coordinates are
 * rounded to whole numbers, and a missing or empty `held` reads as empty hands.
 */
import { dstItemLabel } from '#shared/dontstarve/items';
import type { DstSnapshot } from '#shared/dontstarve/snapshot';
import { dstSurvivor } from '#shared/dontstarve/survivors';
import { useT } from '../../../i18n/lang';

/** Her character, the item in her hand, and her position. */
export function CompanionStatus({ prefab, held, x, z }: DstSnapshot) {
  const t = useT();
  return (
    <>
      <span>{t('as {survivor}', { survivor: dstSurvivor(prefab).name })}</span>
      <span>{held ? t('Holding {item}', { item: dstItemLabel(held) }) : t('Empty hands')}</span>
      <span>{t('at {x}, {z}', { x: Math.round(x), z: Math.round(z) })}</span>
    </>
  );
}
