import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { PackStates, SpeechPackId } from '#shared/voice/packs';
import { Button } from '../components/Button';
import { PercentBar } from '../components/PercentBar';
import { TextButton } from '../components/TextButton';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { formatMb, packFailureText, useSpeechPacks } from '../playtime/voice/speechPacks';
import { useReport } from '../stores/useReport';
import styles from './Panel.module.css';

interface PackDownloadPanelProps {
  packIds: readonly SpeechPackId[];
  title: string;
  /** Called once the packs are installed, or the user continues without waiting. */
  onDone: () => void;
  onBack: () => void;
}

/** Downloads speech packs. */
export function PackDownloadPanel({ packIds, title, onDone, onBack }: PackDownloadPanelProps) {
  const t = useT();
  const packs = useSpeechPacks();
  const [hasStarted, setStarted] = useState(false);
  const [error, setError] = useState('');
  const report = useReport(setError);
  const isDone = useRef(false);
  const wanted = packIds.map((id) => packs[id]);
  const isReady = wanted.every((pack) => pack?.state === 'ready');
  const finish = () => {
    if (!isDone.current) onDone();
    isDone.current = true;
  };
  const finishByItself = useEffectEvent(finish);
  useEffect(() => {
    if (hasStarted && isReady) finishByItself();
  }, [hasStarted, isReady]);

  function start() {
    setStarted(true);
    setError('');
    Promise.all(packIds.map((packId) => kez.speechPackDownload({ packId }))).catch((reason) =>
      report(
        packFailureText(reason, t('The download failed. Check your connection and try again.')),
      ),
    );
  }
  if (!hasStarted) {
    const bytes = wanted.every(Boolean)
      ? wanted.reduce((sum, pack) => sum + (pack?.bytes ?? 0), 0)
      : null;
    return (
      <div className={styles.panel}>
        <h2>{title}</h2>
        {isReady ? (
          <Button kind="accent" size="lg" fullWidth onClick={finish}>
            {t('Already downloaded. Continue')}
          </Button>
        ) : (
          <Button kind="accent" size="lg" fullWidth disabled={bytes === null} onClick={start}>
            {bytes === null ? t('Checking...') : t('Download? ({mb} MB)', { mb: formatMb(bytes) })}
          </Button>
        )}
        <TextButton onClick={onBack}>{t('Back')}</TextButton>
      </div>
    );
  }
  const percent = packsPct(packIds, packs);
  return (
    <div className={styles.panel}>
      <h2>{t('Downloading... {pct}%', { pct: percent })}</h2>
      <PercentBar value={percent} size="sm" hideLabel />
      {error ? (
        <>
          <p className={styles.error} role="alert">
            {error}
          </p>
          <Button kind="accent" size="lg" fullWidth onClick={start}>
            {t('Try again')}
          </Button>
        </>
      ) : (
        <p className={styles.note}>{t('You can keep going; it finishes in the background.')}</p>
      )}
      <TextButton onClick={finish}>{t('Continue')}</TextButton>
    </div>
  );
}

/** Returns the combined progress of several packs, weighted by size. */
export function packsPct(packIds: readonly SpeechPackId[], packs: Partial<PackStates>): number {
  let total = 0;
  let done = 0;
  for (const id of packIds) {
    const pack = packs[id];
    if (!pack) continue;
    const weight = Math.max(1, pack.bytes);
    const share = pack.state === 'ready' ? 100 : pack.state === 'downloading' ? (pack.pct ?? 0) : 0;
    total += weight;
    done += weight * share;
  }
  return total && Math.round(done / total);
}
