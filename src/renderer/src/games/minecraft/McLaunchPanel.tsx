import { useEffect, useRef, useState } from 'react';
import { MC_RANGE_VARS, worldTooNewForKez } from '#shared/minecraft/versions';
import { isJoinable, type McWorldState } from '#shared/minecraft/world';
import { Button } from '../../components/Button';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { StatusLine } from '../../components/StatusLine';
import { TextButton } from '../../components/TextButton';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { Lifetime } from '../../link/lifetime';
import { useGameStatus } from '../../stores/companions';
import { useDataStore } from '../../stores/dataStore';
import { LaunchButton, LaunchScene, useLaunch } from '../LaunchScene';
import { useCompanionTrouble } from '../trouble';
import { lookForWorld } from '../worlds';
import { OwnWorldsHint } from './dialogs/KezProfileSteps';
import { lookForInstalls, useInstalls, useStartableVersion } from './installs';
import styles from './Launch.module.css';
import { useLan } from './lan';
import { useSetupSteps } from './setupSteps';
import { SkinPreparation } from './skin/SkinPreparation';
import { useStartMinecraft } from './startMinecraft';
import { Valley } from './Valley';
import { VersionList } from './VersionList';
import { canSetUp, openWizard, useWizard } from './wizard/wizardStore';

/** The panel that calls a companion into the user's Minecraft world, and helps to open one. */
export function McLaunchPanel({ characterId }: { characterId: string }) {
  const t = useT();
  const connecting = useGameStatus(characterId)?.kind === 'connecting';
  const isWorldOpen = useLan()?.kind === 'open';
  const launch = useLaunch('minecraft', useSetupSteps());
  const version = useStartableVersion();
  const { busy, note, start } = useStartMinecraft();
  const canStart =
    launch.isComplete && version && !isWorldOpen && !connecting && !launch.guide.mode;
  const button = useRef<HTMLButtonElement>(null);
  useEffect(() => {
    const lifetime = new Lifetime();
    void isSetupNew(characterId, lifetime).then((isNew) => {
      if (!isNew) return;
      // Return the focus to this button after the setup.
      button.current?.focus({ preventScroll: true });
      openWizard();
    });
    return () => lifetime.end();
  }, [characterId]);
  return (
    <LaunchScene launch={launch} background={<Valley />}>
      <SkinPreparation characterId={characterId} />
      <div className={styles.actions}>
        <LaunchButton ref={button} launch={launch} characterId={characterId} />
        {canStart && (
          <Button kind="secondary" size="lg" busy={busy} onClick={() => start(version)}>
            {t('Start Minecraft')}
          </Button>
        )}
      </div>
      {canStart && <OwnWorldsHint />}
      {/* The note replaces the versions, so that the buttons don't move. */}
      {canStart && note ? (
        <StatusLine state={note.state}>{note.text}</StatusLine>
      ) : (
        <Versions characterId={characterId} />
      )}
    </LaunchScene>
  );
}

/** Tells whether to offer the setup. It is offered once, and only if companions can't join yet. */
async function isSetupNew(characterId: string, lifetime: Lifetime): Promise<boolean> {
  try {
    if ((await kez.wizardPromptShown('get')).shown) return false;
    if ((await kez.getWizardState()).hasRunOnce) return false;
    await lifetime.during(lookForInstalls());
    const world = await lifetime.during(lookForWorld('minecraft'));
    if (isJoinable(world as McWorldState | undefined)) return false;
    // Don't interrupt a companion who is joining.
    if (useDataStore.getState().summons[characterId]) return false;
    if (!useInstalls.getState().installs?.some(canSetUp)) return false;
    await kez.wizardPromptShown('set');
    return useWizard.getState().step === null;
  } catch {
    // Ignore the error: the panel also has a button for the setup.
    return false;
  }
}

/** Shows why she couldn't join, or else the versions she can join. */
function Versions({ characterId }: { characterId: string }) {
  const t = useT();
  const [isOpen, setOpen] = useState(false);
  const error = useGameStatus(characterId)?.error;
  const lan = useLan();
  const trouble = useCompanionTrouble(characterId, { isWorldOpen: lan?.kind === 'open' });
  const world = lan?.kind === 'open' ? lan.versionName : '';
  const link = (
    <TextButton aria-haspopup="dialog" aria-expanded={isOpen} onClick={() => setOpen(true)}>
      {t('Which versions?')}
    </TextButton>
  );
  return (
    <>
      {trouble ? (
        <StatusLine state="failed">
          <span>
            {trouble} {error === 'UNSUPPORTED_MC_VERSION' && link}
          </span>
        </StatusLine>
      ) : (
        <p role="status">
          {worldTooNewForKez(world)
            ? t(
                'Your open world is on Minecraft {version}, which Kez cannot join yet. Kez works with most Minecraft Java versions from {oldest} to {newest}.',
                { ...MC_RANGE_VARS, version: world },
              )
            : t(
                'Works with most Minecraft Java versions from {oldest} to {newest}.',
                MC_RANGE_VARS,
              )}{' '}
          {link}
        </p>
      )}
      {isOpen && (
        <ModalShell
          title={t('Versions Kez can join')}
          width={360}
          scrimClose
          onClose={() => setOpen(false)}
        >
          <VersionList />
          <p className={styles.hint}>{t('Versions not listed here will not work.')}</p>
          <ModalFooter>
            <Button onClick={() => setOpen(false)}>{t('Close')}</Button>
          </ModalFooter>
        </ModalShell>
      )}
    </>
  );
}
