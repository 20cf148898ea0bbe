import { useEffect, useState } from 'react';
import { Button } from '../../components/Button';
import { useT } from '../../i18n/lang';
import { startCall, useVoiceStore } from '../controller/voiceStore';
import styles from './CallStatus.module.css';
import { formatDuration } from './formatDuration';

/** Whether the call is connected, and for how long. */
export function CallStatus({ characterId }: { characterId: string }) {
  const t = useT();
  const { status, error, reconnecting } = useVoiceStore();
  if (status === 'error') {
    return (
      <div className={styles.error}>
        <p role="alert">{error ?? t('Call failed')}</p>
        <Button kind="soft" size="sm" onClick={() => startCall(characterId)}>
          {t('Try again')}
        </Button>
      </div>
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
