import { placeOf } from '#shared/stardew/places';
import type { StardewSnapshot } from '#shared/stardew/snapshot';
import { useT } from '../../../i18n/lang';
import { commaList } from '../../../i18n/sentences';

/** Where she is, and the item in her hand. */
export function CompanionStatus({ location, sleeping, held }: StardewSnapshot) {
  const t = useT();
  const { copy, values } = placeOf(location);
  return (
    <>
      <span>{commaList(t(copy, values), sleeping && t('resting'))}</span>
      <span>{held ? t('Holding {item}', { item: held }) : t('Empty hands')}</span>
    </>
  );
}
