import { Banner } from '../components/Banner';
import { userFacingError } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import { sentences } from '../i18n/sentences';
import { useSaveFailure } from '../stores/preferences';
import { useLateError } from '../stores/useReport';

/** Says that a changed setting couldn't be saved, or what has failed on a screen that has closed. */
export function SaveFailedBanner() {
  const t = useT();
  const why = useSaveFailure();
  const lateError = useLateError();
  if (lateError !== null) {
    const dismiss = () => useLateError.setState(null);
    return <Banner kind="error" message={lateError} onDismiss={dismiss} />;
  }
  if (why === null) return null;
  const message = sentences(t('Failed to save. Try again.'), userFacingError(why, ''));
  return <Banner kind="error" message={message} onDismiss={() => useSaveFailure.setState(null)} />;
}
