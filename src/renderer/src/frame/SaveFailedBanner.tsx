import { Banner } from '../components/Banner';
import { useT } from '../i18n/lang';
import { useSaveFailed } from '../stores/preferences';

/** Says why a setting that was just changed is back at what it was. */
export function SaveFailedBanner() {
  const t = useT();
  if (!useSaveFailed()) return null;
  const dismiss = () => useSaveFailed.setState(false);
  return <Banner kind="error" message={t('Failed to save. Try again.')} onDismiss={dismiss} />;
}
