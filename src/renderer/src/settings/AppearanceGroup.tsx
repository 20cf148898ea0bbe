import { Group } from '../components/Group';
import { Row } from '../components/Row';
import { Toggle } from '../components/Toggle';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { usePreference, usePreferences, useSaveFailed } from '../stores/preferences';
import { OpenAtLoginRow } from './OpenAtLoginRow';

export function AppearanceGroup() {
  const t = useT();
  const [typing, setTyping] = usePreference('realistic_typing');
  return (
    <Group title={t('Appearance')}>
      <Row
        label={t('Realistic typing')}
        tip={t(
          'Pauses to read your message, then paces typing to a human speed, in chat and in-game. Off replies instantly.',
        )}
        tipLabel={t('About realistic typing')}
      >
        <Toggle aria-label={t('Realistic typing')} on={typing} onChange={setTyping} />
      </Row>
      <AnalyticsRow />
      <OpenAtLoginRow />
    </Group>
  );
}

function AnalyticsRow() {
  const t = useT();
  const optedOut = usePreferences((preferences) => preferences.analytics_opt_out);

  function share(on: boolean): void {
    const show = (analytics_opt_out: boolean) => usePreferences.setState({ analytics_opt_out });
    show(!on);
    kez.setAnalyticsOptOut(!on).catch(() => {
      show(on);
      useSaveFailed.setState(true);
    });
  }

  return (
    <Row
      label={t('Usage analytics')}
      tip={t(
        'Shares anonymous usage data (feature counts, versions, errors) to help improve Kez. Never your chats, characters, or personal info. Turn off any time.',
      )}
      tipLabel={t('About usage analytics')}
    >
      <Toggle aria-label={t('Usage analytics')} on={!optedOut} onChange={share} />
    </Row>
  );
}
