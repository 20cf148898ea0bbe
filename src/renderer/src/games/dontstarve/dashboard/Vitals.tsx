/*
 * Draws three round gauges that fill from the bottom. `Vitals` joins each entry of `GAUGES` with
 * its value and maximum from the snapshot, and `Badge` turns the pair into a percentage for the
 * fill and the warning. Screen readers get the rounded numbers from the meter role, so the visible
 * number and label are hidden from them.
 */
import type { ReactNode } from 'react';
import type { DstSnapshot } from '#shared/dontstarve/snapshot';
import { type Message, msg } from '#shared/i18n/message';
import { useT } from '../../../i18n/lang';
import { meterPct } from '../../dashboard/meter';
import styles from './Vitals.module.css';

/** Her health, hunger and sanity. */
export function Vitals(snapshot: DstSnapshot) {
  const t = useT();
  return (
    <section className={styles.vitals} aria-label={t('Vitals')}>
      {GAUGES.map((gauge) => (
        <Badge
          key={gauge.kind}
          {...gauge}
          value={snapshot[gauge.kind]}
          max={snapshot[`${gauge.kind}Max`]}
        />
      ))}
    </section>
  );
}

interface Gauge {
  /**
   * Also the key into the snapshot: `health` reads `health` and `healthMax`. A new kind needs both
   * fields there.
   */
  kind: 'health' | 'hunger' | 'sanity';
  /**
   * Kept as an untranslated message, because this table is built once at load. `Badge` translates
   * it on render.
   */
  label: Message;
  /** In percent. Below it, the gauge shows a warning. */
  lowBelow: number;
  /** The game's icon for this gauge. */
  organ: ReactNode;
}

/**
 * The order here is the order on screen.
 */
const GAUGES: readonly Gauge[] = [
  {
    kind: 'health',
    label: msg('Health'),
    lowBelow: 35,
    organ: (
      <path d="M32 46C22 39 17 33 17 26.5a7.5 7.5 0 0 1 15-2.5 7.5 7.5 0 0 1 15 2.5C47 33 42 39 32 46Z" />
    ),
  },
  {
    kind: 'hunger',
    label: msg('Hunger'),
    lowBelow: 25,
    organ: (
      <path d="M28 16c1 4 1 7 0 10-1 2-3 3-5 4.5-4 3-5 8-1 9.5 2 .8 3.5-.5 5 .5 3 3 7 4.5 11 3.5 6-1.5 9-7 8-12.5-1-5-6-7.5-10-5.5-2 1-3.5 0-3.5-3 0-2.5.3-5-.5-7.5Z" />
    ),
  },
  {
    kind: 'sanity',
    label: msg('Sanity'),
    lowBelow: 30,
    organ: (
      <>
        <path d="M31 19c-4-2.5-8-.5-8.5 2.5-4 .5-6 4-4.5 7.5-2.5 2.5-2 7 1.5 8.5 0 4 4 6.5 7.5 5 1.5 1.5 3 1.5 4 .5Z" />
        <path d="M33 19c4-2.5 8-.5 8.5 2.5 4 .5 6 4 4.5 7.5 2.5 2.5 2 7-1.5 8.5 0 4-4 6.5-7.5 5-1.5 1.5-3 1.5-4 .5Z" />
      </>
    ),
  },
];

function Badge({
  kind,
  label,
  lowBelow,
  organ,
  value,
  max,
}: Gauge & { value: number; max: number }) {
  const t = useT();
  // `meterPct` keeps this between 0 and 100 and gives 0 for a maximum of 0. The warning needs a
  // value strictly below the limit, so health at exactly 35 percent has none. The face circle
  // reaches from y = 7 to y = 57, and the fill starts at 57 - percent / 2: at 7 when full, 40 at
  // 34 percent and 57 when empty.
  const percent = meterPct(value, max);
  return (
    <div className={styles.badge} data-kind={kind} data-low={percent < lowBelow || undefined}>
      {/* biome-ignore lint/a11y/useSemanticElements: a <meter> can't fill a shape */}
      <svg
        viewBox="0 0 64 64"
        role="meter"
        aria-label={t(label)}
        aria-valuemin={0}
        aria-valuemax={Math.round(max)}
        aria-valuenow={Math.round(value)}
      >
        <circle className={styles.ring} cx="32" cy="32" r="30" />
        <circle className={styles.face} cx="32" cy="32" r="25" />
        <g className={styles.inside}>
          <rect width="64" height="64" style={{ translate: `0 ${57 - percent / 2}px` }} />
        </g>
        <circle className={styles.rim} cx="32" cy="32" r="25" />
        <g className={styles.organ}>{organ}</g>
      </svg>
      <b aria-hidden="true">{Math.round(value)}</b>
      <small aria-hidden="true">{t(label)}</small>
    </div>
  );
}
