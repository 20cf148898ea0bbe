import { useEffect } from 'react';
import { formatUsd } from '#shared/usage/format';
import type { SpendAlert } from '#shared/usage/spendAlert';
import { Banner } from '../components/Banner';
import { uiLanguage, useT } from '../i18n/lang';
import { follow } from '../link/follow';
import { kez } from '../link/kez';
import { profileStore } from '../link/profileStore';
import { useDataStore } from '../stores/dataStore';
import { useUiStore } from '../stores/uiStore';

const useSpendAlert = profileStore<{ alert: SpendAlert | null }>({ alert: null });

const followAlerts = () =>
  follow<SpendAlert | null>(kez.onSpendAlert, kez.usageSpendAlertPending, (alert) =>
    useSpendAlert.setState({ alert }),
  );

/** Says that this month's spending has reached the user's limit. */
export default function SpendAlertBanner() {
  const t = useT();
  const { alert } = useSpendAlert();
  const scope = useDataStore((state) => state.scope);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each profile has its own alerts
  useEffect(followAlerts, [scope]);
  if (!alert) return null;
  const dismiss = () => {
    useSpendAlert.setState({ alert: null });
    kez.usageSpendAlertAck().catch(() => {});
  };
  return (
    <Banner
      kind="info"
      message={t('Your own key spend passed {amount} this month.', {
        amount: formatUsd(alert.limitUsd, uiLanguage()),
      })}
      onOpen={() => {
        dismiss();
        useUiStore.getState().navigate({ kind: 'credits', tab: 'mykeys' });
      }}
      onDismiss={dismiss}
    />
  );
}
