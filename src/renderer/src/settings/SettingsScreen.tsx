import { Page } from '../components/Page';
import { useT } from '../i18n/lang';
import { GROUPS } from './groups';

/** All settings except the source of the companions' answers. */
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
