import type { StardewSnapshot } from '#shared/stardew/snapshot';
import { useT } from '../../../i18n/lang';
import { meterPct } from '../../dashboard/meter';
import styles from './Vitals.module.css';

/** Her energy and health, in upright bars as the game has them. */
export function Vitals({ stamina, maxStamina, health, maxHealth }: StardewSnapshot) {
  const t = useT();
  return (
    <section className={styles.vitals} aria-label={t('Vitals')}>
      <Bar kind="energy" label={t('Energy')} value={stamina} max={maxStamina} />
      <Bar kind="health" label={t('Health')} value={health} max={maxHealth} />
    </section>
  );
}

/** In percent; below it she is in need. */
const [CRITICAL, LOW] = [10, 25];

interface BarProps {
  kind: 'energy' | 'health';
  label: string;
  value: number;
  max: number;
}

function Bar({ kind, label, value, max }: BarProps) {
  const percent = meterPct(value, max);
  const tone = percent <= CRITICAL ? 'critical' : percent <= LOW ? 'low' : 'full';
  return (
    <div className={styles.bar} data-kind={kind} data-tone={tone}>
      {/* biome-ignore lint/a11y/useSemanticElements: no <meter> stands upright */}
      <div
        role="meter"
        aria-label={label}
        aria-valuemin={0}
        aria-valuemax={Math.round(max)}
        aria-valuenow={Math.round(value)}
      >
        <div style={{ height: `${percent}%` }} />
      </div>
      <b aria-hidden="true">{Math.round(value)}</b>
      <small aria-hidden="true">{label}</small>
    </div>
  );
}
