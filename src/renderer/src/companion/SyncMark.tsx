import { useState } from 'react';
import { TextButton } from '../components/TextButton';
import { useT } from '../i18n/lang';
import { retrySync, useSyncStore } from '../stores/syncStore';
import styles from './SyncMark.module.css';

/** Shows that changes haven't reached the user's account, but only after a few seconds. */
export function SyncMark({ characterId }: { characterId: string }) {
  const t = useT();
  const state = useSyncStore(({ pendingByUuid }) => pendingByUuid[characterId]);
  const [retrying, setRetrying] = useState(false);
  if (!state) return null;
  if (state === 'syncing') {
    return (
      <span key={state} className={styles.waiting}>
        {t('Waiting to be saved to your account')}
      </span>
    );
  }
  const retry = () => {
    setRetrying(true);
    void retrySync(characterId).finally(() => setRetrying(false));
  };
  return (
    <span key={state} className={styles.failed} role="status">
      {t("Couldn't be saved to your account.")}{' '}
      <TextButton disabled={retrying} onClick={retry}>
        {t('Try again')}
      </TextButton>
    </span>
  );
}
