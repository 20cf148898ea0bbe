import type { StardewSnapshot } from '#shared/stardew/snapshot';
import { useT } from '../../../i18n/lang';
import { meterPct } from '../../dashboard/meter';
import styles from './Vitals.module.css';

/** Her energy and health, as vertical bars like in the game. */
export function Vitals({ stamina, maxStamina, health, maxHealth }: StardewSnapshot) {
  const t = useT();
  return (
    <section className={styles.vitals} aria-label={t('Vitals')}>
      <Bar
        tag={t('E')}
        label={t('Energy {value} of {max}', rounded(stamina, maxStamina))}
        value={stamina}
        max={maxStamina}
      />
      <Bar
        tag={t('H')}
        label={t('Health {value} of {max}', rounded(health, maxHealth))}
        value={health}
        max={maxHealth}
      />
    </section>
  );
}

const rounded = (value: number, max: number) => ({
  value: Math.round(value),
  max: Math.round(max),
});

/** In percent. Below them, the bar shows a warning. */
const [CRITICAL, LOW] = [10, 25];

interface BarProps {
  /** The letter above the bar, as in the game. */
  tag: string;
  label: string;
  value: number;
  max: number;
}

function Bar({ tag, label, value, max }: BarProps) {
  const percent = meterPct(value, max);
  const tone = percent <= CRITICAL ? 'critical' : percent <= LOW ? 'low' : 'full';
  return (
    <div className={styles.bar} data-tone={tone} data-tip={label}>
      <b aria-hidden="true">{tag}</b>
      {/* biome-ignore lint/a11y/useSemanticElements: a <meter> can't be vertical */}
      <div
        role="meter"
        aria-label={label}
        aria-valuemin={0}
        aria-valuemax={Math.round(max)}
        aria-valuenow={Math.round(value)}
      >
        <div style={{ height: `${percent}%` }} />
      </div>
      <span aria-hidden="true">{Math.round(value)}</span>
    </div>
  );
}
