import { Banner } from '../components/Banner';
import { userFacingError } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import { sentences } from '../i18n/sentences';
import { useSaveFailure } from '../stores/preferences';

/** Says that a changed setting couldn't be saved, and why. */
export function SaveFailedBanner() {
  const t = useT();
  const why = useSaveFailure();
  if (why === null) return null;
  const message = sentences(t('Failed to save. Try again.'), userFacingError(why, ''));
  return <Banner kind="error" message={message} onDismiss={() => useSaveFailure.setState(null)} />;
}
