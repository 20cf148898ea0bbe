import { PercentBar } from '../../components/PercentBar';
import { useT } from '../../i18n/lang';
import { percentage } from '../../i18n/sentences';
import styles from './ExpansionProgress.module.css';
import type { Expansion } from './useExpansion';

interface ExpansionProgressProps extends Expansion {
  /** The companion is being created. */
  summoning?: boolean;
}

/** The progress of expanding a persona, with the current section. */
export function ExpansionProgress({ percent, section, summoning }: ExpansionProgressProps) {
  const t = useT();
  const label = t(section);
  return (
    <div className={styles.progress}>
      <p role="status">
        {summoning
          ? t('Summoning persona: {label}', { label })
          : t('Expanding persona: {label}', { label })}
      </p>
      <span aria-hidden="true">{percentage(percent)}</span>
      <PercentBar
        hideLabel
        size="sm"
        value={percent}
        label={t('Expanding persona: {label}, {pct} percent', { label, pct: percent })}
      />
    </div>
  );
}
