import { Button } from '../../components/Button';
import { PercentBar } from '../../components/PercentBar';
import { useT } from '../../i18n/lang';
import { acceptSttFallback, dismissSttFallback, useVoiceStore } from '../controller/voiceStore';
import styles from './CallNotices.module.css';

/** What is wrong with a call, and what helps. */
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
      {isOffered && (
        <div role="status" className={styles.offer}>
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
