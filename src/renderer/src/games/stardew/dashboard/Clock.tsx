import type { StardewSnapshot } from '#shared/stardew/snapshot';
import {
  FallIcon,
  GoldIcon,
  LightningIcon,
  RainIcon,
  SnowIcon,
  SpringIcon,
  SunIcon,
  WindIcon,
} from '../../../components/icons';
import { uiLocale, useT } from '../../../i18n/lang';
import styles from './Clock.module.css';
import {
  dayProgress,
  formatGold,
  formatTime,
  isEvening,
  SEASONS,
  type Season,
  seasonOf,
  WEATHERS,
  type Weather,
  weatherOf,
  weekdayOf,
} from './calendar';

const WEATHER_ICONS = {
  sunny: SunIcon,
  rain: RainIcon,
  storm: LightningIcon,
  snow: SnowIcon,
  windy: WindIcon,
} satisfies Record<Weather, unknown>;

const SEASON_ICONS = {
  spring: SpringIcon,
  summer: SunIcon,
  fall: FallIcon,
  winter: SnowIcon,
} satisfies Record<Season, unknown>;

/** The farm's date, time and weather, and her gold. */
export function Clock(farm: StardewSnapshot) {
  const t = useT();
  const season = seasonOf(farm.season);
  const weather = weatherOf(farm.weather);
  const WeatherIcon = WEATHER_ICONS[weather];
  const SeasonIcon = SEASON_ICONS[season];
  return (
    <section className={styles.clock} aria-label={t('Clock')}>
      <div className={styles.words}>
        <b>
          {t(weekdayOf(farm.day))} {farm.day}
          <span role="img" aria-label={t(WEATHERS[weather])} data-tip={t(WEATHERS[weather])}>
            <WeatherIcon size={20} />
          </span>
        </b>
        <span>
          <SeasonIcon size={14} />
          {t('{season}, year {year}', { season: t(SEASONS[season]), year: farm.year })}
        </span>
        <span className={styles.gold}>
          <GoldIcon size={16} />
          {formatGold(farm.gold)}
        </span>
      </div>
      <div className={styles.time}>
        <DayDial time={farm.time} />
        {formatTime(farm.time, uiLocale())}
      </div>
    </section>
  );
}

const RADIUS = 44;

/** The sun on its path, or the moon. */
function DayDial({ time }: { time: number }) {
  const angle = Math.PI * (1 - dayProgress(time));
  const x = 52 + RADIUS * Math.cos(angle);
  const y = 52 - RADIUS * Math.sin(angle);
  return (
    <svg className={styles.dial} viewBox="0 0 104 62" aria-hidden="true">
      <path d={`M${52 - RADIUS} 52a${RADIUS} ${RADIUS} 0 0 1 ${2 * RADIUS} 0`} />
      <circle cx={x} cy={y} r="8" data-night={isEvening(time) || undefined} />
    </svg>
  );
}
