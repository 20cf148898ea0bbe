import { useEffect, useRef, useState } from 'react';
import type { RecoveryCandidate } from '#shared/recovery';
import { useVoiceStore } from '../call/controller/voiceStore';
import { Button } from '../components/Button';
import { Checkbox } from '../components/Checkbox';
import { ModalFooter, ModalShell } from '../components/ModalShell';
import { uiLocale, useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { inProfile } from '../link/profileStore';
import { useDataStore } from '../stores/dataStore';
import { useSharing } from '../stores/sharing';
import { evictLocal, loadPreviews } from './chatStore';
import styles from './RecoveryPrompt.module.css';

const MOUNT_SCAN_DELAY_MS = 5000;
const CALL_SCAN_DELAY_MS = 3000;

/** Offers to remove runaway calls from the memory of companions. */
export default function RecoveryPrompt() {
  const scope = useDataStore((state) => state.scope);
  return <Scan key={scope} />;
}

function Scan() {
  const [found, setFound] = useState<RecoveryCandidate[]>([]);
  const delay = useRef(MOUNT_SCAN_DELAY_MS);
  const isCalling = useVoiceStore(({ status }) => status !== 'idle');
  const isSharing = useSharing(({ share }) => share !== null);
  const isBusy = isCalling || isSharing;
  useEffect(() => {
    if (isBusy) return;
    const show = (candidates: RecoveryCandidate[]) =>
      setFound((shown) => (shown.length > 0 ? shown : candidates));
    const scan = () => inProfile(kez.recoveryScan()).then(show, () => {});
    const timer = setTimeout(scan, delay.current);
    delay.current = CALL_SCAN_DELAY_MS;
    return () => clearTimeout(timer);
  }, [isBusy]);
  return found.length > 0 && <Recovery found={found} onClose={() => setFound([])} />;
}

const keyOf = ({ characterId, startTs }: RecoveryCandidate) => `${characterId}:${startTs}`;

function Recovery({ found, onClose }: { found: RecoveryCandidate[]; onClose: () => void }) {
  const t = useT();
  const [stage, setStage] = useState<'prompt' | 'list' | 'done'>('prompt');
  const ignore = () => {
    kez.recoveryDismiss(found.map(keyOf)).catch(() => {});
    onClose();
  };
  if (stage === 'list') {
    return <SessionChoice found={found} onClose={onClose} onDone={() => setStage('done')} />;
  }
  const title = t('Is your companion acting weird?');
  if (stage === 'done') {
    return (
      <ModalShell title={title} tier="stacked" onClose={onClose}>
        <p role="status">{t('Recovery complete. A backup of everything removed was kept.')}</p>
        <ModalFooter>
          <Button onClick={onClose}>{t('Close')}</Button>
        </ModalFooter>
      </ModalShell>
    );
  }
  return (
    <ModalShell title={title} tier="stacked" onClose={ignore}>
      <p>
        {t(
          'We detected an unusual amount of requests from your machine. Ignore this message if you are not experiencing any issues. If your companion is behaving strangely, it is fully recoverable. Begin recovery?',
        )}
      </p>
      <ModalFooter>
        <Button kind="quiet" onClick={ignore}>
          {t('Ignore')}
        </Button>
        <Button onClick={() => setStage('list')}>{t('Begin recovery')}</Button>
      </ModalFooter>
    </ModalShell>
  );
}

interface SessionChoiceProps {
  found: RecoveryCandidate[];
  onClose: () => void;
  onDone: () => void;
}

function SessionChoice({ found, onClose, onDone }: SessionChoiceProps) {
  const t = useT();
  const [chosen, setChosen] = useState<readonly RecoveryCandidate[]>(found);
  const [busy, setBusy] = useState(false);
  const [failed, setFailed] = useState(false);
  const day = new Intl.DateTimeFormat(uiLocale(), { month: 'short', day: 'numeric' });

  async function cleanUp(): Promise<void> {
    setBusy(true);
    setFailed(false);
    try {
      for (const id of new Set(chosen.map(({ characterId }) => characterId))) {
        const ownSessions = chosen.filter(({ characterId }) => characterId === id);
        await kez.recoveryRepair(
          id,
          ownSessions.map(({ startTs, endTs }) => ({ start: startTs, end: endTs })),
        );
        evictLocal(id);
      }
      void loadPreviews();
      onDone();
    } catch {
      setBusy(false);
      setFailed(true);
    }
  }

  return (
    <ModalShell
      title={t('Is your companion acting weird?')}
      width={440}
      tier="stacked"
      onClose={busy ? undefined : onClose}
    >
      <p>
        {t('Select the sessions to clean up. Everything removed is backed up on this computer.')}
      </p>
      <div className={styles.sessions}>
        {found.map((session) => (
          <Checkbox
            key={keyOf(session)}
            disabled={busy}
            checked={chosen.includes(session)}
            onChange={(on) =>
              setChosen(on ? [...chosen, session] : chosen.filter((other) => other !== session))
            }
          >
            {t('{name}, {date}, {minutes} minutes, {count} messages', {
              name: session.characterName,
              date: day.format(session.startTs),
              minutes: Math.max(1, Math.round((session.endTs - session.startTs) / 60_000)),
              count: session.totalRows,
            })}
          </Checkbox>
        ))}
      </div>
      {failed && (
        <p className={styles.error} role="alert">
          {t(
            'Something went wrong during cleanup. A backup was made first, so nothing is lost. Try again later.',
          )}
        </p>
      )}
      <ModalFooter>
        <Button kind="quiet" disabled={busy} onClick={onClose}>
          {t('Cancel')}
        </Button>
        <Button busy={busy} disabled={chosen.length === 0} onClick={cleanUp}>
          {busy ? t('Cleaning up…') : t('Clean up')}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
