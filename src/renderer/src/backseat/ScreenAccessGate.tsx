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

/** Leads a Mac's user to where the program is let see their screen, and goes on once it is. */
export function ScreenAccessGate({ characterId, game, onGranted, onClose }: ScreenAccessGateProps) {
  const t = useT();
  const name = useCompanion(characterId)?.name ?? t('Your companion');
  const [isOpened, setOpened] = useState(false);
  /** The user says that it is on. */
  const [isOn, setOn] = useState(false);
  const [needsRestart, setNeedsRestart] = useState(false);
  // A Mac may end the program when its user changes the setting.
  const resume: ShareScreenResume = { kind: 'share-screen', characterId, ...(game && { game }) };
  const forget = () => kez.permissionsClearResume().catch(() => {});

  const finish = useEffectEvent(() => {
    trackPermission('permission_granted', 'screen');
    void forget();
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
    if (!isOn) return;
    const timer = setTimeout(() => setNeedsRestart(true), RESTART_OFFER_AFTER_MS);
    return () => clearTimeout(timer);
  }, [isOn]);

  function openSettings() {
    setOpened(true);
    kez.permissionsArmResume(resume).catch(() => {});
    openPermissionSettings('screen');
  }
  function cancel() {
    void forget();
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
          isOpened && (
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
        <Button kind={isOpened ? 'soft' : 'primary'} onClick={openSettings}>
          {t('Open Settings')}
        </Button>
        {needsRestart ? (
          <Button onClick={() => kez.permissionsRelaunch(resume).catch(() => {})}>
            {t('Restart Kez and continue')}
          </Button>
        ) : (
          isOpened && (
            <Button disabled={isOn} onClick={() => setOn(true)}>
              {isOn ? t('Checking...') : t('I turned it on')}
            </Button>
          )
        )}
      </ModalFooter>
    </ModalShell>
  );
}
