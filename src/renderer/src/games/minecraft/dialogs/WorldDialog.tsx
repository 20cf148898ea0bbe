import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { MC_RANGE_VARS } from '#shared/minecraft/versions';
import { GAME_SETUP_EVENT, setupStepProps } from '#shared/telemetry/setupSteps';
import { Button } from '../../../components/Button';
import { ModalFooter, ModalShell } from '../../../components/ModalShell';
import { StatusLine } from '../../../components/StatusLine';
import { TabPanel, TabStrip, Tabs } from '../../../components/Tabs';
import { useT } from '../../../i18n/lang';
import { kez } from '../../../link/kez';
import dialogs from '../../GameDialogs.module.css';
import { summonInto } from '../../summon';
import { useLan } from '../lan';
import { useKezProfile } from '../startMinecraft';
import { openWizard } from '../wizard/wizardStore';
import styles from './Dialogs.module.css';
import { FirewallHint, Steps } from './KezProfileSteps';

interface WorldDialogProps {
  characterId: string;
  onClose: () => void;
}

/** Waits for the user to open a world to LAN, and then calls the companion into it. */
export default function WorldDialog({ characterId, onClose }: WorldDialogProps) {
  const t = useT();
  const [topic, setTopic] = useState<'world' | 'skin'>('world');
  const lan = useLan();
  const endWait = useWait();
  const close = () => {
    endWait('closed');
    onClose();
  };
  const profile = useKezProfile(close);
  const isOpen = lan?.kind === 'open';
  const joinWorld = useEffectEvent(() => {
    endWait('world_open');
    onClose();
    summonInto(characterId, 'minecraft', lan);
  });
  useEffect(() => {
    if (isOpen) joinWorld();
  }, [isOpen]);
  function toSkins() {
    endWait('skin_setup');
    onClose();
    openWizard({ isReentry: true });
  }
  return (
    <ModalShell width={520} aria-label={t('Minecraft setup')} onClose={close}>
      <Tabs value={topic} onChange={setTopic} className={styles.topics}>
        <TabStrip
          aria-label={t('Minecraft setup topics')}
          tabs={[
            { value: 'world', label: t('Connecting to world') },
            { value: 'skin', label: t('Viewing AI skin') },
          ]}
        />
        <TabPanel value="world" className={styles.tab}>
          {isOpen ? (
            <StatusLine state="good">{t('Open world detected')}</StatusLine>
          ) : lan?.kind === 'unavailable' ? (
            <StatusLine state="off">{t('Unavailable on this network')}</StatusLine>
          ) : (
            <StatusLine state="stopped">{t('No open world')}</StatusLine>
          )}
          <Steps
            steps={[
              t('Launch Minecraft and open your singleplayer world.'),
              t('Press ESC, then choose Open to LAN.'),
              t('Click Start LAN World.'),
              t('Return to Kez and press Launch.'),
            ]}
          />
          <p className={dialogs.hint}>
            {t(
              'Your world needs a supported Minecraft Java version. Kez supports versions up to {latest}.',
              { latest: MC_RANGE_VARS.newest },
            )}
          </p>
          <FirewallHint className={dialogs.hint} />
          {profile.note && (
            <StatusLine state={profile.note.state} className={styles.note}>
              {profile.note.text}
            </StatusLine>
          )}
          <StatusLine state="working" className={styles.note}>
            {t('Searching for an open LAN world…')}
          </StatusLine>
        </TabPanel>
        <TabPanel value="skin" className={styles.tab}>
          <p>
            {t(
              'Companions have their own Minecraft skins, so they look right when they join your world. Seeing those skins in your game takes a quick one-time setup for your Minecraft install. You can also run it later from Settings under Custom skins.',
            )}
          </p>
          <Button kind="secondary" className={styles.note} onClick={toSkins}>
            {t('Open skin setup')}
          </Button>
        </TabPanel>
      </Tabs>
      <ModalFooter>
        {topic === 'world' && profile.isReady && (
          <Button kind="ghost" busy={profile.busy} onClick={profile.startOrSetUp}>
            {profile.label}
          </Button>
        )}
        <Button onClick={close}>{t('Close')}</Button>
      </ModalFooter>
    </ModalShell>
  );
}

type Ending = 'world_open' | 'closed' | 'skin_setup' | 'left';

/**
 * Tracks for analytics how long users take to open a world, and whether they succeed. Returns a
 * function that notes how the wait ends.
 */
function useWait(): (ending: Ending) => void {
  const ending = useRef<Ending>('left');
  useEffect(() => {
    const since = Date.now();
    const trackStep = (step: object) =>
      kez.track(GAME_SETUP_EVENT, setupStepProps({ game: 'minecraft', step: 'lan_wait', ...step }));
    trackStep({ outcome: 'start' });
    return () => {
      const ended = ending.current;
      const isOpen = ended === 'world_open';
      trackStep({
        outcome: isOpen ? 'ok' : 'fail',
        errorCode: isOpen ? null : `LAN_WAIT_${ended.toUpperCase()}`,
        ended,
        waitMs: Date.now() - since,
      });
    };
  }, []);
  return (reason) => {
    ending.current = reason;
  };
}
