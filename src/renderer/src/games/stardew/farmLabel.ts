import type { StardewWorldState } from '#shared/stardew/world';
import { t } from '../../i18n/lang';
import { inSentence } from '../../i18n/sentences';
import { SEASONS, seasonOf } from './dashboard/calendar';

/** Describes an open farm, as in "Clover Farm, spring 1". */
export const farmLabel = ({ farmName = '', season, day = 0 }: StardewWorldState): string =>
  t('{name} Farm, {season} {day}', {
    name: farmName,
    season: inSentence(t(SEASONS[seasonOf(season)])),
    day,
  });
