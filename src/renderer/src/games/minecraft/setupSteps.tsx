import { type ReactNode, useEffect } from 'react';
import type { McExtras, McInstall, OtherInstance } from '#shared/minecraft/installs';
import { MC_RANGE_VARS, type ReadyInstall } from '#shared/minecraft/versions';
import { isJoinable } from '#shared/minecraft/world';
import { Button } from '../../components/Button';
import { StatusLine } from '../../components/StatusLine';
import { TextButton } from '../../components/TextButton';
import { useT } from '../../i18n/lang';
import { commaList } from '../../i18n/sentences';
import { kez } from '../../link/kez';
import { usePreference } from '../../stores/preferences';
import type { Setup } from '../LaunchScene';
import type { SetupStep } from '../SetupWindow';
import { FirewallHint, OwnWorldsHint, Steps } from './dialogs/KezProfileSteps';
import { lookForInstalls, useInstalls, useReadyInstall, useStartableVersion } from './installs';
import styles from './Launch.module.css';
import { useLan } from './lan';
import { useStartMinecraft } from './startMinecraft';
import { canSetUp, openWizard, useWizard } from './wizard/wizardStore';

/** Check again in case the user is installing what is missing. */
const LOOK_AGAIN_MS = 10_000;
const GET_MINECRAFT_URL = 'https://www.minecraft.net/download';

/** Returns the setup steps for Minecraft, and which are done. */
export function useSetupSteps(): Setup {
  const { installs, extras } = useInstalls();
  const ready = useReadyInstall();
  const [isDismissed] = usePreference('mc_setup_dismissed');
  const isWizardOpen = useWizard(({ step }) => step !== null);
  const lan = useLan();
  const isReady = ready !== null;
  const found = installs && availabilityOf(installs, extras);
  const takesNoSetup = found === 'other_launcher' || found === 'no_fabric';

  useEffect(() => {
    if (isWizardOpen) return;
    void lookForInstalls();
    const timer = isReady ? undefined : setInterval(lookForInstalls, LOOK_AGAIN_MS);
    return () => clearInterval(timer);
  }, [isWizardOpen, isReady]);

  const t = useT();
  const steps: SetupStep[] = [
    {
      id: 'game',
      title: t('Minecraft Java Edition'),
      done: found === 'java',
      body: <GameStep found={found} launchers={launchersOf(installs, extras)} />,
    },
    ...(isReady || !isDismissed
      ? [
          {
            id: 'install',
            title: t('A Kez-ready Minecraft'),
            done: isReady,
            body: <InstallStep found={found} ready={ready} />,
          },
        ]
      : []),
    {
      id: 'world',
      title: t('A world open to LAN'),
      done: lan?.kind === 'open',
      body: <WorldStep isOpen={lan?.kind === 'open'} canJoin={found === 'java' || takesNoSetup} />,
    },
  ];
  return {
    steps,
    isKnown: installs !== null || isJoinable(lan),
    isComplete: isJoinable(lan) || takesNoSetup || (found === 'java' && (isReady || isDismissed)),
  };
}

type Availability =
  | 'java'
  /** A launcher that needs no setup: companions can join its worlds. */
  | 'other_launcher'
  /** Only CurseForge instances that the setup can't prepare. */
  | 'no_fabric'
  | 'bedrock_only'
  | 'launcher_only'
  | 'none';

function availabilityOf(installs: readonly McInstall[], extras: McExtras | null): Availability {
  if (installs.some(canSetUp)) return 'java';
  if (launchersOf(installs, extras)) return 'other_launcher';
  if (installs.length > 0) return 'no_fabric';
  if (extras?.bedrock) return 'bedrock_only';
  return extras?.launcherInstalled ? 'launcher_only' : 'none';
}

const LAUNCHERS: Record<OtherInstance['launcher'] | 'lunar', string> = {
  lunar: 'Lunar Client',
  prism: 'Prism Launcher',
  multimc: 'MultiMC',
  modrinth: 'Modrinth App',
  atlauncher: 'ATLauncher',
};

/** Returns the names of the launchers that need no setup. */
function launchersOf(installs: readonly McInstall[] | null, extras: McExtras | null): string {
  const lunar = installs?.some(({ kind }) => kind === 'lunar') ? (['lunar'] as const) : [];
  const launchers = [...lunar, ...(extras?.others.map(({ launcher }) => launcher) ?? [])];
  return commaList(...new Set(launchers.map((launcher) => LAUNCHERS[launcher])));
}

/** Opens the Minecraft launcher, or its download page if there is none. */
async function openLauncher(): Promise<void> {
  const result = await kez.openMinecraftLauncher().catch(() => null);
  if (!result?.ok) getMinecraft();
}
const getMinecraft = () => void kez.openExternal(GET_MINECRAFT_URL).catch(() => {});

function GameStep({ found, launchers }: { found: Availability | null; launchers: string }) {
  const t = useT();
  const checkAgainButton = (
    <Button kind="quiet" onClick={lookForInstalls}>
      {t('Check again')}
    </Button>
  );
  switch (found) {
    case null:
      return (
        <StatusLine state="working">{t('Looking for Minecraft on this computer...')}</StatusLine>
      );
    case 'java':
      return <p>{t('Minecraft Java Edition is installed.')}</p>;
    case 'other_launcher':
      return (
        <p>
          {t(
            "Minecraft Java found in {launcher}. Kez can't add its setup there, but your companion can still join: open a world there on a version up to {latest} and choose Open to LAN.",
            { launcher: launchers, latest: MC_RANGE_VARS.newest },
          )}
        </p>
      );
    case 'no_fabric':
      return (
        <>
          <p>
            {t(
              'Your CurseForge instances run without Fabric, or on a version that Kez cannot join. Create one with Fabric on a version up to {latest}, then check again.',
              { latest: MC_RANGE_VARS.newest },
            )}
          </p>
          <Actions>{checkAgainButton}</Actions>
        </>
      );
    case 'none':
      return (
        <>
          <p>
            {t(
              'Install Minecraft Java Edition from minecraft.net and play it once. Then check again.',
            )}
          </p>
          <Actions>
            <Button onClick={getMinecraft}>{t('Get Minecraft')}</Button>
            {checkAgainButton}
          </Actions>
        </>
      );
    default:
      return (
        <>
          <p>
            {found === 'bedrock_only'
              ? t(
                  'Kez needs Minecraft Java Edition, and this computer only has Bedrock Edition. If you own Minecraft for Windows, you most likely own Java Edition too: since 2022 the two come together.',
                )
              : t(
                  "The Minecraft Launcher is installed, but Java Edition hasn't been played on this computer yet.",
                )}
          </p>
          <p>
            {t(
              'Open the Minecraft Launcher, choose Minecraft: Java Edition, and press Play once. Then check again.',
            )}
          </p>
          <Actions>
            <Button onClick={openLauncher}>{t('Open Minecraft Launcher')}</Button>
            {checkAgainButton}
          </Actions>
        </>
      );
  }
}

const Actions = ({ children }: { children: ReactNode }) => (
  <div className={styles.actions}>{children}</div>
);

function InstallStep({ found, ready }: { found: Availability | null; ready: ReadyInstall | null }) {
  const t = useT();
  const [, setDismissed] = usePreference('mc_setup_dismissed');
  const dismissButton = (
    <TextButton onClick={() => setDismissed(true)}>{t('Do not show again')}</TextButton>
  );
  if (ready) {
    const { version, install } = ready;
    return (
      <p>
        {install.kind === 'vanilla'
          ? t(
              'Your Minecraft is Kez-ready: Fabric for {version} with companion skins. Pick the "Kez {version}" profile in the launcher.',
              { version },
            )
          : t(
              'Your Minecraft is Kez-ready: Fabric for {version} with companion skins. Start "{instance}" in CurseForge.',
              { version, instance: install.label },
            )}
      </p>
    );
  }
  if (found === 'other_launcher' || found === 'no_fabric') {
    return (
      <>
        <p>
          {t(
            'To see companion skins in your game, use the official Minecraft Launcher, where Kez can set everything up.',
          )}
        </p>
        {dismissButton}
      </>
    );
  }
  return (
    <>
      <p>
        {t(
          'Set up a Kez-ready Minecraft: a separate "Kez" profile in your launcher on a version Kez can join (up to {latest}), with Fabric and the companion-skin mod. One time, about a minute. Your own profile is not changed.',
          { latest: MC_RANGE_VARS.newest },
        )}
      </p>
      <Actions>
        <Button disabled={found !== 'java'} onClick={() => openWizard()}>
          {t('Set up')}
        </Button>
        {dismissButton}
      </Actions>
    </>
  );
}

interface WorldStepProps {
  isOpen: boolean;
  canJoin: boolean;
}

function WorldStep({ isOpen, canJoin }: WorldStepProps) {
  const t = useT();
  const version = useStartableVersion();
  const { busy, note, start } = useStartMinecraft();
  if (isOpen) return <p>{t('Your world is open to LAN.')}</p>;
  return (
    <>
      <p>{t('Open a world to LAN:')}</p>
      <Steps
        steps={[
          t('Launch Minecraft and open your singleplayer world.'),
          t('Press ESC, then choose Open to LAN.'),
          t('Click Start LAN World.'),
        ]}
      />
      {version && (
        <>
          <Button busy={busy} onClick={() => start(version)}>
            {t('Start Minecraft')}
          </Button>
          <OwnWorldsHint />
        </>
      )}
      {note && <StatusLine state={note.state}>{note.text}</StatusLine>}
      {canJoin && <StatusLine state="working">{t('Waiting for your world...')}</StatusLine>}
      <p>
        {t(
          'Your world needs a supported Minecraft Java version. Kez supports versions up to {latest}.',
          { latest: MC_RANGE_VARS.newest },
        )}
      </p>
      <FirewallHint />
    </>
  );
}
