import { useEffect, useState } from 'react';
import { useT } from '../../i18n/lang';
import { useVoiceStore } from '../controller/voiceStore';
import styles from './CallStatus.module.css';
import { formatDuration } from './formatDuration';

/** Whether she answers, and for how long the call has lasted. */
export function CallStatus() {
  const t = useT();
  const { status, error, reconnecting } = useVoiceStore();
  if (status === 'error') {
    return (
      <p role="alert" className={styles.error}>
        {error ?? t('Call failed')}
      </p>
    );
  }
  const isLive = status === 'live' && !reconnecting;
  return (
    <p className={styles.status} data-live={isLive || undefined}>
      {isLive ? <Duration /> : reconnecting ? t('Reconnecting…') : t('Calling…')}
    </p>
  );
}

function Duration() {
  const liveAt = useVoiceStore((state) => state.liveAt);
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    setNow(Date.now());
    const timer = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(timer);
  }, []);
  return <time>{formatDuration(liveAt === null ? 0 : now - liveAt)}</time>;
}
