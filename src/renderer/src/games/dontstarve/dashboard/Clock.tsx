/*
 * Draws the day as a ring of sixteen segments, with the time of day, season and temperature in
 * words beside it. Names from the snapshot first go through clock.ts, which turns them into known
 * keys. `segmentsOf` then gives the order of the segments, and `wedge` turns each position into an
 * SVG path. All segments of the current part of the day are lit, not just the present moment.
 */
import type { DstSnapshot } from '#shared/dontstarve/snapshot';
import { type Message, msg } from '#shared/i18n/message';
import { ThermometerIcon } from '../../../components/icons';
import { fmtNodes } from '../../../i18n/fmtNodes';
import { uiLocale, useT } from '../../../i18n/lang';
import { PHASES, phaseOf, seasonOf, segmentsOf } from '../clock';
import styles from './Clock.module.css';

/** Returns what a temperature does to her; `null` if it is harmless. */
export function hardshipOf(temperature: number): Message | null {
  // The order matters, since 0 is also below 10 and 70 is also above 60. So 0 is freezing, 9.9 is
  // cold, 10 to 60 is harmless, 60.5 is hot and 70 is overheating.
  if (temperature <= 0) return msg('Freezing');
  if (temperature < 10) return msg('Cold');
  if (temperature >= 70) return msg('Overheating');
  return temperature > 60 ? msg('Hot') : null;
}

/** The day, the time and the temperature. */
export function Clock({ day, season: seasonName, phase: phaseName, temperature }: DstSnapshot) {
  const t = useT();
  const season = seasonOf(seasonName);
  const phase = phaseOf(phaseName);
  // `null` leaves out both the extra word and the `data-hard` attribute.
  const hardship = hardshipOf(temperature);
  return (
    <section className={styles.clock} aria-label={t('Clock')}>
      <div className={styles.day}>
        <svg viewBox="0 0 80 80" aria-hidden="true">
          <circle cx="40" cy="40" r="39.5" />
          {segmentsOf(season).map((part, i) => (
            <path
              // biome-ignore lint/suspicious/noArrayIndexKey: a segment is identified by its position
              key={i}
              d={wedge(i)}
              data-phase={part}
              data-lit={part === phase || undefined}
            />
          ))}
        </svg>
        <p className={styles.date}>
          {fmtNodes(t('Day {day}'), { day: <b className={styles.number}>{day}</b> })}
        </p>
      </div>
      <div className={styles.words}>
        <b>{t(PHASES[phase])}</b>
        <span>{t(season.name)}</span>
        <span data-hard={hardship !== null || undefined}>
          <ThermometerIcon size={14} />
          {t('{temp} degrees', { temp: temperature.toLocaleString(uiLocale()) })}
          {hardship && ` ${t(hardship)}`}
        </span>
      </div>
    </section>
  );
}

/**
 * Must equal the sum of each season's `split` in clock.ts, such as 5 + 5 + 6 in winter. Otherwise
 * the ring would have a hole or overlap itself.
 */
const SEGMENTS = 16;
/** Half the gap between two segments, in radians. */
const GAP = 0.03;
/**
 * Radii in units of the 80 by 80 view box, whose centre is 40, 40.
 */
const [INNER, OUTER] = [22, 38];

/** Returns the path of a segment, clockwise from the top. */
function wedge(index: number): string {
  // Angle 0 points right in SVG, so a quarter turn is subtracted to start at the top. As y grows
  // downwards, larger angles go clockwise. Segment 4 thus begins at 0 + 0.03 radians, just past
  // three o'clock.
  const turn = (2 * Math.PI) / SEGMENTS;
  const from = index * turn - Math.PI / 2 + GAP;
  const to = from + turn - 2 * GAP;
  const pointAt = (radius: number, angle: number) =>
    [40 + radius * Math.cos(angle), 40 + radius * Math.sin(angle)].map((n) => n.toFixed(2)).join();
  // The outer arc runs clockwise and the inner one back again, hence the sweep flags 1 and 0. A
  // segment spans less than half a turn, so the large-arc flag is 0.
  return `M${pointAt(INNER, from)}L${pointAt(OUTER, from)}A${OUTER} ${OUTER} 0 0 1 ${pointAt(OUTER, to)}L${pointAt(INNER, to)}A${INNER} ${INNER} 0 0 0 ${pointAt(INNER, from)}Z`;
}
