import { useEffect } from 'react';
import { Button } from '../../components/Button';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { useCompanion } from '../../stores/companions';
import { micAccessOk, openPermissionSettings, trackPermission } from '../audio/micAccess';
import type { MicBlocked } from '../controller/state';
import { dismissMicBlocked, startCall } from '../controller/voiceStore';
import { startAccessPoller } from './accessPoller';
import styles from './MicAccessCard.module.css';

/** Explains how to allow the microphone, and calls again once it works. */
export function MicAccessCard({ characterId, restricted, needsRestart }: MicBlocked) {
  const t = useT();
  const name = useCompanion(characterId)?.name ?? t('Your companion');

  useEffect(() => {
    trackPermission('permission_prompt_shown', 'mic');
    if (restricted || needsRestart) return;
    return startAccessPoller({
      check: () => micAccessOk(kez.platform),
      onGranted: () => {
        trackPermission('permission_granted', 'mic');
        // Don't dismiss the card: a screen share may be waiting for this call.
        void startCall(characterId);
      },
    });
  }, [characterId, restricted, needsRestart]);

  const shell = { width: 420, tier: 'stacked', onClose: dismissMicBlocked } as const;
  if (restricted) {
    return (
      <ModalShell {...shell} title={t('Microphone unavailable')}>
        <p>{t('Your microphone is locked by Screen Time or a device policy on this Mac.')}</p>
        <ModalFooter>
          <Button onClick={dismissMicBlocked}>{t('Close')}</Button>
        </ModalFooter>
      </ModalShell>
    );
  }
  const notNow = (
    <Button kind="ghost" onClick={dismissMicBlocked}>
      {t('Not now')}
    </Button>
  );
  if (needsRestart) {
    const relaunch = () => kez.permissionsRelaunch({ kind: 'call', characterId }).catch(() => {});
    return (
      <ModalShell {...shell} title={t('Restart Kez to use your microphone')}>
        <p>{t('Microphone access is on, but Kez needs a restart to use it.')}</p>
        <ModalFooter>
          {notNow}
          <Button onClick={relaunch}>{t('Restart Kez and call')}</Button>
        </ModalFooter>
      </ModalShell>
    );
  }
  return (
    <ModalShell {...shell} title={t('Turn on your microphone')}>
      <p>{t('Kez needs your microphone so {name} can hear you.', { name })}</p>
      <p className={styles.where}>
        {kez.platform === 'darwin'
          ? t('In System Settings, open Privacy & Security > Microphone and turn on Kez.')
          : t(
              'In Settings, turn on Microphone access and Let desktop apps access your microphone.',
            )}
      </p>
      <p className={styles.waits}>{t('The call starts on its own once access is on.')}</p>
      <ModalFooter>
        {notNow}
        <Button onClick={() => openPermissionSettings('mic')}>{t('Open Settings')}</Button>
      </ModalFooter>
    </ModalShell>
  );
}
