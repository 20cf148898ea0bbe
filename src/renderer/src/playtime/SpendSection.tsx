import { formatTokens, formatUsd } from '#shared/usage/format';
import { Group } from '../components/Group';
import { StatusLine } from '../components/StatusLine';
import { uiLanguage, useT } from '../i18n/lang';
import { SpendAlertRow } from './SpendAlertRow';
import { SpendChart } from './SpendChart';
import styles from './SpendSection.module.css';
import { useUsage, useUsageUnknown } from './usageStore';

/** The cost of the user's own key, as far as prices are known. */
export function SpendSection() {
  const t = useT();
  const usage = useUsage();
  const unknown = useUsageUnknown();
  return (
    <Group title={t('Spend')}>
      {unknown && (
        <StatusLine state="failed" className={styles.unknown}>
          {t("Couldn't load what your key has cost.")}
        </StatusLine>
      )}
      <div className={styles.spend}>
        <dl className={styles.figures}>
          <Figure
            label={t('This week')}
            spend={usage.spendWeekUsd}
            unpriced={usage.unpricedTokensWeek}
          />
          <Figure
            label={t('This month')}
            spend={usage.spendMonthUsd}
            unpriced={usage.unpricedTokensMonth}
          />
        </dl>
        <SpendChart days={usage.days} />
      </div>
      <SpendAlertRow />
    </Group>
  );
}

function Figure({ label, spend, unpriced }: { label: string; spend: number; unpriced: number }) {
  const t = useT();
  const inTokens = spend === 0 && unpriced > 0;
  const tokens = formatTokens(unpriced, uiLanguage());
  return (
    <div>
      <dt>{label}</dt>
      <dd className={styles.amount}>{inTokens ? tokens : formatUsd(spend, uiLanguage())}</dd>
      {unpriced > 0 && (
        <dd>{inTokens ? t('tokens') : t('+{n} tokens not priced', { n: tokens })}</dd>
      )}
    </div>
  );
}
