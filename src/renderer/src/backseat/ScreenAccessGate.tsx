import { useEffect, useEffectEvent, useState } from 'react';
import type { GameSelection } from '#shared/backseat/games';
import type { ShareScreenResume } from '#shared/permissions';
import { openPermissionSettings, trackPermission } from '../call/audio/micAccess';
import { startAccessPoller } from '../call/screens/accessPoller';
import { Button } from '../components/Button';
import { ModalFooter, ModalShell } from '../components/ModalShell';
import { StatusLine } from '../components/StatusLine';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { useCompanion } from '../stores/companions';
import styles from './ScreenAccessGate.module.css';

const RESTART_OFFER_AFTER_MS = 20_000;

interface ScreenAccessGateProps {
  characterId: string;
  game?: GameSelection;
  onGranted: () => void;
  onClose: () => void;
}

/** Explains on a Mac how to allow screen recording, and continues once it works. */
export function ScreenAccessGate({ characterId, game, onGranted, onClose }: ScreenAccessGateProps) {
  const t = useT();
  const name = useCompanion(characterId)?.name ?? t('Your companion');
  const [hasOpenedSettings, setOpenedSettings] = useState(false);
  /** The user has clicked "I turned it on". */
  const [isConfirmed, setConfirmed] = useState(false);
  const [needsRestart, setNeedsRestart] = useState(false);
  // macOS may quit the program when this setting changes, so remember where to continue.
  const resume: ShareScreenResume = { kind: 'share-screen', characterId, ...(game && { game }) };
  const clearResume = () => kez.permissionsClearResume().catch(() => {});

  const finish = useEffectEvent(() => {
    trackPermission('permission_granted', 'screen');
    void clearResume();
    onGranted();
  });
  useEffect(() => {
    trackPermission('permission_prompt_shown', 'screen');
    return startAccessPoller({
      check: () => kez.permissionsProbeScreen(),
      onGranted: () => finish(),
    });
  }, []);
  useEffect(() => {
    if (!isConfirmed) return;
    const timer = setTimeout(() => setNeedsRestart(true), RESTART_OFFER_AFTER_MS);
    return () => clearTimeout(timer);
  }, [isConfirmed]);

  function openSettings() {
    setOpenedSettings(true);
    kez.permissionsArmResume(resume).catch(() => {});
    openPermissionSettings('screen');
  }
  function cancel() {
    void clearResume();
    onClose();
  }
  return (
    <ModalShell title={t('Show {name} your screen', { name })} width={460} onClose={cancel}>
      <div className={styles.steps}>
        <p>{t('Kez needs Screen Recording permission to see your screen.')}</p>
        <p>
          {t('In System Settings, open Privacy & Security > Screen Recording and turn on Kez.')}
        </p>
        {needsRestart ? (
          <p>{t('macOS sometimes needs Kez to restart before it can see the screen.')}</p>
        ) : (
          hasOpenedSettings && (
            <StatusLine state="waiting">
              {t('Your windows show up here once access is on.')}
            </StatusLine>
          )
        )}
      </div>
      <ModalFooter>
        <Button kind="quiet" onClick={cancel}>
          {t('Cancel')}
        </Button>
        <Button kind={hasOpenedSettings ? 'soft' : 'primary'} onClick={openSettings}>
          {t('Open Settings')}
        </Button>
        {needsRestart ? (
          <Button onClick={() => kez.permissionsRelaunch(resume).catch(() => {})}>
            {t('Restart Kez and continue')}
          </Button>
        ) : (
          hasOpenedSettings && (
            <Button disabled={isConfirmed} onClick={() => setConfirmed(true)}>
              {isConfirmed ? t('Checking...') : t('I turned it on')}
            </Button>
          )
        )}
      </ModalFooter>
    </ModalShell>
  );
}
