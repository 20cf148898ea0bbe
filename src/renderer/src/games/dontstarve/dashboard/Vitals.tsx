import type { ReactNode } from 'react';
import type { DstSnapshot } from '#shared/dontstarve/snapshot';
import { useT } from '../../../i18n/lang';
import styles from './Vitals.module.css';

/** How much of a gauge is filled, in percent. */
export const meterPct = (value: number, max: number): number =>
  max > 0 && Number.isFinite(value)
    ? Math.min(Math.max(Math.round((100 * value) / max), 0), 100)
    : 0;

/** Her health, hunger and sanity, each with the organ that the game shows them by. */
export function Vitals(her: DstSnapshot) {
  const t = useT();
  return (
    <section className={styles.vitals} aria-label={t('Vitals')}>
      <Badge
        kind="health"
        label={t('Health')}
        value={her.health}
        max={her.healthMax}
        lowBelow={35}
      />
      <Badge
        kind="hunger"
        label={t('Hunger')}
        value={her.hunger}
        max={her.hungerMax}
        lowBelow={25}
      />
      <Badge
        kind="sanity"
        label={t('Sanity')}
        value={her.sanity}
        max={her.sanityMax}
        lowBelow={30}
      />
    </section>
  );
}

const ORGANS = {
  health: (
    <path d="M32 46C22 39 17 33 17 26.500a7.500 7.500 0 0 1 15-2.500 7.500 7.500 0 0 1 15 2.500C47 33 42 39 32 46Z" />
  ),
  hunger: (
    <path d="M28 16c1 4 1 7 0 10-1 2-3 3-5 4.500-4 3-5 8-1 9.500 2 .8 3.500-.5 5 .5 3 3 7 4.500 11 3.500 6-1.500 9-7 8-12.500-1-5-6-7.500-10-5.500-2 1-3.500 0-3.500-3 0-2.500.3-5-.5-7.500Z" />
  ),
  sanity: (
    <>
      <path d="M31 19c-4-2.500-8-.5-8.500 2.500-4 .5-6 4-4.500 7.500-2.500 2.500-2 7 1.500 8.500 0 4 4 6.500 7.500 5 1.500 1.500 3 1.500 4 .5Z" />
      <path d="M33 19c4-2.500 8-.5 8.500 2.500 4 .5 6 4 4.500 7.500 2.500 2.500 2 7-1.500 8.500 0 4-4 6.500-7.500 5-1.500 1.500-3 1.500-4 .5Z" />
    </>
  ),
} satisfies Record<string, ReactNode>;

interface BadgeProps {
  kind: keyof typeof ORGANS;
  label: string;
  value: number;
  max: number;
  /** In percent; below it she is in need. */
  lowBelow: number;
}

function Badge({ kind, label, value, max, lowBelow }: BadgeProps) {
  const percent = meterPct(value, max);
  return (
    <div className={styles.badge} data-kind={kind} data-low={percent < lowBelow || undefined}>
      {/* biome-ignore lint/a11y/useSemanticElements: no <meter> fills like this */}
      <svg
        viewBox="0 0 64 64"
        role="meter"
        aria-label={label}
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
        <g className={styles.organ}>{ORGANS[kind]}</g>
      </svg>
      <b aria-hidden="true">{Math.round(value)}</b>
      <small aria-hidden="true">{label}</small>
    </div>
  );
}
