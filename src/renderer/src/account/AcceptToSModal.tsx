import { useState } from 'react';
import { Button } from '../components/Button';
import { Checkbox } from '../components/Checkbox';
import { ModalFooter, ModalShell } from '../components/ModalShell';
import { userFacingError } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import { refreshTosStatus } from '../stores/authStore';
import { AnalyticsNotice } from './AnalyticsNotice';
import { acceptTerms } from './acceptTerms';
import styles from './SignInModal.module.css';
import { SignOutConfirmModal } from './SignOutConfirmModal';
import { openSite } from './site';

/** Asks the user to accept the current terms. */
export default function AcceptToSModal() {
  const t = useT();
  const [agreed, setAgreed] = useState(false);
  const [submitting, setSubmitting] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const [isLeaving, setLeaving] = useState(false);

  async function accept(): Promise<void> {
    setSubmitting(true);
    setError(null);
    try {
      await acceptTerms();
      await refreshTosStatus();
    } catch (failure) {
      setError(userFacingError(failure));
    }
    setSubmitting(false);
  }

  if (isLeaving) return <SignOutConfirmModal onClose={() => setLeaving(false)} />;
  return (
    <ModalShell width={460} title={t('Review Kez’s Terms')} escClose={false}>
      <p className={styles.text}>
        {t(
          'We have published a Privacy Policy and Terms of Service. Please review and accept to continue.',
        )}
      </p>
      <div className={styles.pages}>
        <Button kind="secondary" disabled={submitting} onClick={() => openSite('terms')}>
          {t('Open Terms of Service')}
        </Button>
        <Button kind="secondary" disabled={submitting} onClick={() => openSite('privacy')}>
          {t('Open Privacy Policy')}
        </Button>
      </div>
      <Checkbox checked={agreed} disabled={submitting} onChange={setAgreed}>
        {t('I have read and agree to both')}
      </Checkbox>
      <AnalyticsNotice />
      {error && (
        <p className={styles.error} role="alert">
          {error}
        </p>
      )}
      <ModalFooter>
        <Button kind="quiet" disabled={submitting} onClick={() => setLeaving(true)}>
          {t('Sign out')}
        </Button>
        <Button kind="accent" disabled={!agreed} busy={submitting} onClick={accept}>
          {submitting ? t('Accepting…') : t('Accept and continue')}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
