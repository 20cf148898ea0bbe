import { Button } from '../../components/Button';
import { PercentBar } from '../../components/PercentBar';
import { useT } from '../../i18n/lang';
import { useSharing } from '../../stores/sharing';
import { useUiStore } from '../../stores/uiStore';
import { acceptSttFallback, dismissSttFallback, useVoiceStore } from '../controller/voiceStore';
import styles from './CallNotices.module.css';

/** Problems of the call, and what the user can do. */
export function CallNotices() {
  const t = useT();
  const notice = useVoiceStore((state) => state.callNotice);
  const isOffered = useVoiceStore((state) => state.sttFallbackPrompt);
  const percent = useVoiceStore((state) => state.sttFallbackPercent);
  return (
    <>
      {notice && (
        <p role="status" className={styles.notice}>
          {notice}
        </p>
      )}
      <ShareError />
      {isOffered && (
        <div role="status" className={`${styles.offer} ${styles.install}`}>
          <p>
            {t(
              'Voice recognition hiccup. Install the local backup model so calls keep working offline?',
            )}{' '}
            <small>{t('About 40 MB')}</small>
          </p>
          <Button kind="ghost" size="sm" onClick={dismissSttFallback}>
            {t('Not now')}
          </Button>
          <Button size="sm" onClick={acceptSttFallback}>
            {t('Install')}
          </Button>
        </div>
      )}
      {percent !== null && (
        <div className={styles.offer}>
          <span>{t('Downloading the voice module…')}</span>
          <PercentBar
            value={percent || null}
            label={t('Downloading the voice module…')}
            size="sm"
          />
        </div>
      )}
    </>
  );
}

/** Shows why sharing has failed, after the dialog in which it started has closed. */
function ShareError() {
  const t = useT();
  const characterId = useVoiceStore(({ participants }) => participants[0]);
  const { error, awaited, stop } = useSharing();
  if (!error || awaited || !characterId) return null;
  return (
    <div role="status" className={styles.offer}>
      <p>{error}</p>
      <Button kind="ghost" size="sm" onClick={() => stop('user_stop')}>
        {t('Not now')}
      </Button>
      <Button
        size="sm"
        onClick={() => useUiStore.getState().openModal({ kind: 'share-screen', characterId })}
      >
        {t('Share something else')}
      </Button>
    </div>
  );
}
