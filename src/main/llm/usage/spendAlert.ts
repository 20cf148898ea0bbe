import { type Ledger, monthKey } from '#shared/usage/ledger';
import { DEFAULT_SPEND_ALERT_USD } from '#shared/usage/spendAlert';
import { summarizeUsage } from '#shared/usage/summary';
import { loadConfig, updateConfig } from '../../config/store';
import { isProfileOpen } from '../../profile/barrier';
import { noticeSpendAlert } from './spendNotice';

/**
 * Alerts the user once the month's spending has reached the amount that they set. Another alert
 * follows only in a new month or for a higher amount.
 */
export async function checkSpendAlert(ledger: Ledger, scope: string, now: Date): Promise<void> {
  if (!isProfileOpen(scope)) return;
  const config = await loadConfig();
  if (!config.spend_alert_enabled) return;
  const { spend_alert_usd: limitUsd = DEFAULT_SPEND_ALERT_USD } = config;
  const month = monthKey(now);
  const alertedUsd =
    config.spend_alert_fired_month === month ? (config.spend_alert_fired_usd ?? 0) : 0;
  const { spendMonthUsd } = summarizeUsage(ledger, now);
  if (spendMonthUsd < limitUsd || limitUsd <= alertedUsd) return;
  // Save this first, so that a crash can't repeat the alert at every call.
  await updateConfig(
    (stored) => ({
      ...stored,
      spend_alert_fired_month: month,
      spend_alert_fired_usd: limitUsd,
    }),
    { scope },
  );
  await noticeSpendAlert({ limitUsd, spendMonthUsd });
}
