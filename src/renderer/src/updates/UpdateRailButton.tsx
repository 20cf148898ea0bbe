import { useEffect, useState } from 'react';
import { clamp } from '#shared/numbers';
import { useVoiceStore } from '../call/controller/voiceStore';
import { isInCall } from '../call/screens/callers';
import { isAway } from '../components/away';
import { ConfirmDialog } from '../components/ConfirmDialog';
import { RefreshIcon } from '../components/icons';
import { useT } from '../i18n/lang';
import { withLabel } from '../i18n/sentences';
import { isAnyGoingOn, usePlaying } from '../stores/playing';
import { useSharing } from '../stores/sharing';
import styles from './UpdateRailButton.module.css';
import { restart, useUpdateStore } from './updateStore';
import { WindowsNote } from './WindowsNote';

const LIGHT_EVERY_MS = 5500;

/** Returns what a restart would interrupt. */
function liveSessionForRestart(): 'call' | 'session' | null {
  if (isInCall(useVoiceStore.getState())) return 'call';
  const { share, awaited, starting } = useSharing.getState();
  return share || awaited || starting || isAnyGoingOn(usePlaying.getState()) ? 'session' : null;
}

/** A light that passes over the button now and then. */
function Light() {
  const [count, setCount] = useState(0);
  useEffect(() => {
    const timer = setInterval(() => isAway() || setCount((last) => last + 1), LIGHT_EVERY_MS);
    return () => clearInterval(timer);
  }, []);
  return <span key={count} className={styles.light} />;
}

/** A button at the end of the rail with the progress of an update, and then the restart. */
export function UpdateRailButton() {
  const t = useT();
  const rail = useUpdateStore((state) => state.rail);
  const [interrupted, setInterrupted] = useState<'call' | 'session' | null>(null);

  if (!rail) return null;
  if (rail.kind === 'downloading') {
    const percent = Math.round(clamp(rail.percent, 0, 100));
    return (
      <div
        className={styles.progress}
        role="progressbar"
        aria-label={t('Downloading update, {percent} percent', { percent })}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={percent}
      >
        {t('Updating')}
        <div className={styles.track}>
          <div className={styles.fill} style={{ width: `${percent}%` }} />
        </div>
      </div>
    );
  }

  const isRestarting = rail.kind === 'restarting';
  const tip = t('Restart into Kez {version}', { version: rail.version });
  const press = () => {
    const live = liveSessionForRestart();
    if (live) setInterrupted(live);
    else restart();
  };
  return (
    <>
      <button
        type="button"
        className={styles.button}
        disabled={isRestarting}
        data-tip={isRestarting ? undefined : tip}
        data-tip-at="beside"
        aria-label={isRestarting ? t('Restarting to update') : withLabel(t('Update Kez'), tip)}
        onClick={press}
      >
        <RefreshIcon size={20} />
        {!isRestarting && <Light />}
        {isRestarting ? t('Restarting') : t('Update Kez')}
      </button>
      {isRestarting && (
        <div className={styles.note} role="status">
          <WindowsNote />
        </div>
      )}
      {interrupted && (
        <ConfirmDialog
          title={t('Restart to update?')}
          confirm={t('Restart and update')}
          cancel={t('Not now')}
          scrimClose
          onConfirm={() => {
            setInterrupted(null);
            restart();
          }}
          onCancel={() => setInterrupted(null)}
        >
          <p>
            {interrupted === 'call'
              ? t('Kez closes and reopens to finish the update, which ends your call.')
              : t(
                  'Kez closes and reopens to finish the update, which ends what your companions are doing right now.',
                )}
          </p>
          <WindowsNote />
        </ConfirmDialog>
      )}
    </>
  );
}
