import { Page } from '../components/Page';
import { useT } from '../i18n/lang';
import { GROUPS } from './groups';

/** What the user can choose, apart from where the companions' words come from. */
export default function SettingsScreen() {
  const t = useT();
  return (
    <Page title={t('Settings')}>
      {GROUPS.map((SettingsGroup) => (
        <SettingsGroup key={SettingsGroup.name} />
      ))}
    </Page>
  );
}
