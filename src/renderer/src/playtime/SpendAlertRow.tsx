import { useState } from 'react';
import { pickModel } from '#shared/models';
import { usdSigns } from '#shared/usage/format';
import { priceFor } from '#shared/usage/prices';
import { Row } from '../components/Row';
import { TextField } from '../components/TextField';
import { Toggle } from '../components/Toggle';
import { uiLanguage, uiLocale, useT } from '../i18n/lang';
import { sentences } from '../i18n/sentences';
import { usePreference, usePreferences } from '../stores/preferences';
import { parseAmount } from './amount';
import { useChosenModel } from './models';
import styles from './SpendAlertRow.module.css';

const MIN_USD = 0.01;
const MAX_USD = 100_000;

/** Whether to warn the user about the month's spending, and from which amount. */
export function SpendAlertRow() {
  const t = useT();
  const [on, setOn] = usePreference('spend_alert_enabled');
  const [amount, setAmount] = usePreference('spend_alert_usd');
  const [draft, setDraft] = useState<string>();
  const { before, after } = usdSigns(uiLanguage());
  const written = amount.toLocaleString(uiLocale(), { useGrouping: false });

  const [isRefused, setRefused] = useState(false);
  const provider = usePreferences((preferences) => preferences.provider);
  const model = pickModel(provider, useChosenModel(provider), []);
  const isPriced = priceFor(provider, model) !== null;

  const save = () => {
    if (draft === undefined) return;
    const next = draft.trim() ? parseAmount(draft) : amount;
    const isFine = next >= MIN_USD && next <= MAX_USD;
    setRefused(!isFine);
    if (!isFine) return;
    if (next !== amount) void setAmount(next);
    setDraft(undefined);
  };
  return (
    <Row
      label={t('Spend alert')}
      tip={sentences(
        t('Lets you know once a month when your own key has cost this much. Nothing is blocked.'),
        t('To cap it, set a limit with your provider.'),
      )}
      tipLabel={t('About the spend alert')}
      hint={
        on &&
        !isPriced &&
        t("Kez doesn't know what {model} costs, so this alert leaves it out.", { model })
      }
      error={on && isRefused && t('Enter an amount from $0.01 to $100,000.')}
    >
      {on && (
        <span className={styles.amount}>
          {before && <span aria-hidden="true">{before}</span>}
          <TextField
            aria-label={t('Amount in US dollars')}
            className={styles.field}
            aria-invalid={isRefused}
            value={draft ?? written}
            onChange={(text) => {
              setDraft(text);
              setRefused(false);
            }}
            onEnter={save}
            onBlur={save}
          />
          {after && <span aria-hidden="true">{after}</span>}
        </span>
      )}
      <Toggle aria-label={t('Spend alert')} on={on} onChange={(next) => void setOn(next)} />
    </Row>
  );
}
