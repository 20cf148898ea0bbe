import type { CSSProperties } from 'react';
import { formatTokens, formatUsd } from '#shared/usage/format';
import type { UsageDay } from '#shared/usage/summary';
import { uiLanguage, useT } from '../i18n/lang';
import { commaList, withLabel } from '../i18n/sentences';
import styles from './SpendChart.module.css';
import { weekdayLabel } from './weekday';

/** The last seven days in money, or in tokens if no model has a price. */
export function SpendChart({ days }: { days: readonly UsageDay[] }) {
  const t = useT();
  const inTokens = days.every(({ spendUsd }) => spendUsd === 0) && days.some(hasUnpriced);
  const title = inTokens ? t('Tokens per day') : t('Spend per day');
  const bars = days.map(({ day, spendUsd, unpricedTokens }) => ({
    day,
    name: weekdayLabel(day),
    value: inTokens ? unpricedTokens : spendUsd,
    text: inTokens ? formatTokens(unpricedTokens, uiLanguage()) : formatUsd(spendUsd, uiLanguage()),
  }));
  const max = Math.max(...bars.map(({ value }) => value));
  const peak = max > 0 ? bars.find(({ value }) => value === max) : undefined;
  return (
    <figure className={styles.chart}>
      <figcaption>{title}</figcaption>
      <div
        role="img"
        aria-label={withLabel(title, commaList(...bars.map(({ name, text }) => `${name} ${text}`)))}
        className={styles.bars}
      >
        {bars.map((bar) => (
          <div key={bar.day} className={styles.day}>
            {bar === peak && bar.text}
            <i style={{ '--share': max > 0 ? bar.value / max : 0 } as CSSProperties} />
            <span className={styles.name}>{bar.name}</span>
          </div>
        ))}
      </div>
    </figure>
  );
}

const hasUnpriced = ({ unpricedTokens }: UsageDay) => unpricedTokens > 0;
