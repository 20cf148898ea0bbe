import type { StardewSnapshot } from '#shared/stardew/snapshot';
import { useT } from '../../../i18n/lang';

/** Her position and the item in her hand. */
export function CompanionStatus({ location, x, y, sleeping, held }: StardewSnapshot) {
  const t = useT();
  return (
    <>
      <span>
        {location} {x}, {y}
        {sleeping && ` ${t('resting')}`}
      </span>
      <span>{held ? t('Holding {item}', { item: held }) : t('Empty hands')}</span>
    </>
  );
}
