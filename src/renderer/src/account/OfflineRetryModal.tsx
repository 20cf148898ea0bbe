import { useState } from 'react';
import { Button } from '../components/Button';
import { ModalFooter, ModalShell } from '../components/ModalShell';
import { useT } from '../i18n/lang';
import { refreshTosStatus, useAuthStore } from '../stores/authStore';
import styles from './SignInModal.module.css';

/** Says that the account couldn't be checked. */
export default function OfflineRetryModal({ onDismiss }: { onDismiss: () => void }) {
  const t = useT();
  const [retrying, setRetrying] = useState(false);
  const [failed, setFailed] = useState(false);

  async function retry(): Promise<void> {
    if (retrying) return;
    setRetrying(true);
    setFailed(false);
    await refreshTosStatus();
    setFailed(useAuthStore.getState().tosCheckFailed);
    setRetrying(false);
  }

  return (
    <ModalShell width={420} title={t("You're offline")} onClose={retrying ? undefined : onDismiss}>
      <p className={styles.text}>
        {t(
          'Kez couldn’t reach the cloud to check your account. You can keep playing locally. Cloud features like character sync will reconnect once you’re back online.',
        )}
      </p>
      {failed && (
        <p className={styles.error} role="alert">
          {t('Still can’t connect. Check your internet connection and try again.')}
        </p>
      )}
      <ModalFooter>
        <Button kind="quiet" disabled={retrying} onClick={onDismiss}>
          {t('Continue offline')}
        </Button>
        <Button kind="accent" busy={retrying} onClick={retry}>
          {retrying ? t('Retrying…') : t('Retry')}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
