/*
 * Works out how far the user has come in setting up the game and supplies the content of each
 * step. `useSetupSteps` combines the install store with the world state, derives the flags once
 * and hands them to the step components. Their buttons call actions in install.ts and worlds.ts.
 * Those change the stores, and the steps then render again with the new state.
 */
import type { DstInstallProgress, DstInstallStep } from '#shared/dontstarve/install';
import { DST_DISCOVERY_PORTS, type DstWorldState } from '#shared/dontstarve/world';
import { GAME_NAMES } from '#shared/games/names';
import { type Message, msg } from '#shared/i18n/message';
import { Button } from '../../components/Button';
import { StatusLine } from '../../components/StatusLine';
import { userFacingDetail } from '../../errors/userFacingError';
import { useT } from '../../i18n/lang';
import type { Setup } from '../LaunchScene';
import { lookForWorld } from '../worlds';
import {
  installHelper,
  isHelperReady,
  lookForInstall,
  startDontStarve,
  useInstall,
} from './install';
import styles from './Setup.module.css';
import { useDstWorld } from './world';

/** Returns the setup steps for Don't Starve Together, and which are done. */
export function useSetupSteps(): Setup {
  const t = useT();
  const install = useInstall((store) => store.install);
  const world = useDstWorld();
  // An open world is the strongest evidence available, so it overrides what the last install check
  // said about the game running or needing a restart.
  const isOpen = world?.kind === 'open';
  const found = install?.kind === 'found' ? install : null;
  // Covers the helper alone. The run and host steps can still be open when the setup counts as
  // complete.
  const isComplete = isHelperReady(install);
  const game: GameState = {
    isRunning: isOpen || found?.gameRunning === true,
    // An open world proves that the game has loaded the mod.
    needsRestart: !isOpen && found?.needsRestart === true,
    hasHelper: isComplete,
  };
  // Marks the run step as done and tells the host step that it can wait for a world.
  const isReady = isComplete && game.isRunning && !game.needsRestart;
  return {
    isKnown: install !== null,
    isComplete,
    steps: [
      {
        id: 'game',
        title: t(GAME_NAMES.dontstarve),
        done: install !== null && install.kind !== 'not_found',
        body: <GameStep install={install} />,
      },
      {
        id: 'helper',
        title: t("Kez's helper"),
        done: isComplete,
        body: <HelperStep install={install} />,
      },
      { id: 'run', title: t('The game'), done: isReady, body: <RunStep {...game} /> },
      {
        id: 'host',
        title: t('A hosted world'),
        done: isOpen,
        body: <HostStep world={world} isReady={isReady} />,
      },
    ],
  };
}

/** List at most this many of the searched folders. */
const FOLDERS_SHOWN = 3;

/**
 * `null` means that no check has finished yet, which is different from a finished check that found
 * nothing.
 */
function GameStep({ install }: { install: DstInstallProgress | null }) {
  const t = useT();
  if (!install) {
    return (
      <StatusLine state="working">
        {t("Looking for Don't Starve Together on this computer...")}
      </StatusLine>
    );
  }
  // This includes `installing` and `error`, which concern the helper, so a failed copy doesn't
  // send the user back to installing the game.
  if (install.kind !== 'not_found') return <p>{t("Don't Starve Together is installed.")}</p>;
  return (
    <>
      <p>
        {t("Install Don't Starve Together through Steam, then check again. We looked in:")}
        {install.searched.slice(0, FOLDERS_SHOWN).map((folder) => (
          <code key={folder} className={styles.folder} data-tip={folder}>
            {folder}
          </code>
        ))}
      </p>
      <Button onClick={lookForInstall}>{t('Check again')}</Button>
    </>
  );
}

/**
 * The record type makes the compiler ask for a message whenever an install step is added. Two
 * steps share their wording, so the user sees no change between them.
 */
const INSTALLING: Record<DstInstallStep, Message> = {
  replacing: msg('Copying the helper into the game folder'),
  copying: msg('Copying the helper into the game folder'),
  enabling: msg('Enabling the helper in the game'),
  asking: msg('Click Install helper in the window macOS opened.'),
  finder: msg('Copying through Finder. If macOS asks whether Kez may control Finder, click Allow.'),
};

/**
 * Progress and errors come first, because in those states the install holds no details about the
 * mod. After them come the ready helper and the three cases that need a click.
 */
function HelperStep({ install }: { install: DstInstallProgress | null }) {
  const t = useT();
  if (install?.kind === 'installing') {
    return <StatusLine state="working">{t(INSTALLING[install.step])}</StatusLine>;
  }
  if (install?.kind === 'error') {
    // A permission problem has its own explanation, so the raw detail is left out then.
    const detail = !install.permission && userFacingDetail(install.message);
    return (
      <>
        <StatusLine state="failed">
          {install.permission
            ? t(
                'macOS blocked Kez from adding the helper to the game (it needs App Management permission).',
              )
            : t("Couldn't add Kez's helper.")}
        </StatusLine>
        {detail && <code className={styles.detail}>{detail}</code>}
        <Button onClick={installHelper}>{t('Try again')}</Button>
      </>
    );
  }
  const found = install?.kind === 'found' ? install : null;
  if (found && isHelperReady(found)) {
    return (
      <p>{t("Kez's helper is in the game (v{version}).", { version: found.modVersion ?? '?' })}</p>
    );
  }
  // Being ready is ruled out above, so an installed and enabled mod can only be here because of
  // `grantNeeded`. A missing mod is tested first: with `modInstalled` and `enabled` both false,
  // the text offers to add it, not to turn it on. If the game hasn't been found, the same text
  // appears with the button disabled. Each of the buttons runs `installHelper`, which both copies
  // and enables.
  const [text, button] = !found?.modInstalled
    ? [
        t(
          "Add Kez's helper. It is a small server-side mod that lets your companion join the worlds you host. Friends who join need nothing.",
        ),
        t("Add Kez's helper"),
      ]
    : found.enabled
      ? [
          t("A newer version of Kez's helper is ready. macOS needs your OK once to add it."),
          t('Update helper'),
        ]
      : [t("Kez's helper is off in the game."), t('Turn the helper back on')];
  return (
    <>
      <p>{text}</p>
      <Button disabled={!found} onClick={installHelper}>
        {button}
      </Button>
    </>
  );
}

interface GameState {
  isRunning: boolean;
  /** The game was started before the mod was installed. */
  needsRestart: boolean;
  /**
   * The helper is installed, enabled and needs no further permission.
   */
  hasHelper: boolean;
}

function RunStep({ isRunning, needsRestart, hasHelper }: GameState) {
  const t = useT();
  const isLaunching = useInstall((store) => store.isLaunching);
  // Comes before the restart check, since a restart is of no use until the helper has been added.
  if (isRunning && !hasHelper) {
    return (
      <p>
        {t("Don't Starve Together is running. It will need a restart once the helper is added.")}
      </p>
    );
  }
  if (isRunning && !needsRestart) return <p>{t("Don't Starve Together is running.")}</p>;
  // Shared by the two cases below in which the user is about to start the game.
  const notice = (
    <p className={styles.aside}>
      {t('The game shows a "Mods Installed" notice at start. Press "I understand."')}
    </p>
  );
  if (needsRestart) {
    return (
      <>
        <p>
          {t(
            "Quit Don't Starve Together and open it again. The helper loads when the game starts.",
          )}
        </p>
        {notice}
        <StatusLine state="working">{t('Waiting for the game to close...')}</StatusLine>
      </>
    );
  }
  // Without the helper the button is truly disabled, as a game started now would have to be
  // restarted later. While Steam opens it is only marked with `aria-disabled`; `startDontStarve`
  // ignores further presses itself.
  return (
    <>
      <p>{t("Open Don't Starve Together.")}</p>
      {notice}
      <Button disabled={!hasHelper} aria-disabled={isLaunching} onClick={startDontStarve}>
        {isLaunching ? t('Opening Steam...') : t("Launch Don't Starve Together")}
      </Button>
    </>
  );
}

/**
 * Any state other than `open` or `unavailable`, including no state at all, gets the hosting
 * instructions.
 */
function HostStep({ world, isReady }: { world?: DstWorldState; isReady: boolean }) {
  const t = useT();
  if (world?.kind === 'open') {
    // An empty world name is replaced too, because the fallback uses `||`.
    const { day, worldName } = world;
    return (
      <p>
        {t('Your world is open: {world}, day {day}.', { world: worldName || t('Your world'), day })}
      </p>
    );
  }
  // Hosting a world can't help while no discovery port is free, so this replaces the instructions
  // and offers another search.
  if (world?.kind === 'unavailable') {
    return (
      <>
        <StatusLine state="failed">
          {t(
            "Kez couldn't open a local port for Don't Starve Together (ports {first} to {last} are all in use). Close whatever is using them, then try again.",
            { first: `${DST_DISCOVERY_PORTS[0]}`, last: `${DST_DISCOVERY_PORTS.at(-1)}` },
          )}
        </StatusLine>
        <Button onClick={() => lookForWorld('dontstarve')}>{t('Try again')}</Button>
      </>
    );
  }
  // The waiting line appears only once the earlier steps are done; before that, Kez isn't waiting
  // on a world yet.
  return (
    <>
      <p>
        {t(
          "Host a world: in the game choose Host Game, pick a world (new or saved, caves on or off), then choose your survivor and press Go. Kez's helper is on automatically.",
        )}
      </p>
      {isReady && <StatusLine state="working">{t('Waiting for your world...')}</StatusLine>}
    </>
  );
}
