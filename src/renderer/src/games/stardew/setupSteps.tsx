import { GAME_NAMES } from '#shared/games/names';
import { type Message, msg } from '#shared/i18n/message';
import type { StardewInstallState } from '#shared/stardew/install';
import type { StardewWorldState } from '#shared/stardew/world';
import { Button } from '../../components/Button';
import { StatusLine } from '../../components/StatusLine';
import { useT } from '../../i18n/lang';
import { sentences } from '../../i18n/sentences';
import type { Setup } from '../LaunchScene';
import { useFarm, useModSilent } from './farm';
import { farmLabel } from './farmLabel';
import { InstallHelper } from './InstallHelper';
import { chooseFolder, lookForInstall, steamLaunchOption, useInstall } from './install';
import { LaunchGame } from './LaunchGame';
import { OldGame, useTooOldText } from './OldGame';
import styles from './Setup.module.css';
import { SteamNote } from './SteamNote';

/** Returns the setup steps for Stardew Valley, and which are done. */
export function useSetupSteps(): Setup {
  const t = useT();
  const state = useInstall((store) => store.state);
  const farm = useFarm();
  const isComplete = state?.ready === true;
  return {
    isKnown: state !== null,
    isComplete,
    steps: [
      {
        id: 'game',
        title: t(GAME_NAMES.stardew),
        done: Boolean(state?.gamePath),
        body: <GameStep state={state} />,
      },
      {
        id: 'helper',
        title: t("SMAPI and Kez's helper"),
        done: isComplete,
        body: <HelperStep state={state} />,
      },
      {
        id: 'farm',
        title: t('Your farm'),
        done: farm?.kind === 'open',
        body: <FarmStep state={state} farm={farm} />,
      },
    ],
  };
}

/** List at most this many of the searched folders. */
const FOLDERS_SHOWN = 4;

function GameStep({ state }: { state: StardewInstallState | null }) {
  const t = useT();
  const refusal = useInstall((store) => store.refusal);
  const tooOld = useTooOldText();
  if (!state) {
    return <StatusLine state="working">{t('Checking your Stardew Valley install...')}</StatusLine>;
  }
  const { gamePath, versionOk, candidates, isLegacy } = state;
  if (gamePath && versionOk === false) return <OldGame {...state} />;
  if (gamePath) {
    return (
      <>
        <p>{t('Stardew Valley is installed.')}</p>
        <code className={styles.detail}>{gamePath}</code>
      </>
    );
  }
  const showsLegacy = refusal === 'legacy' || (isLegacy && !refusal);
  return (
    <>
      {!isLegacy && (
        <p>
          {t(
            'Install Stardew Valley (Steam or GOG) on this computer, then check again. We looked in:',
          )}
          {candidates.slice(0, FOLDERS_SHOWN).map((folder) => (
            <code key={folder} className={styles.folder} data-tip={folder}>
              {folder}
            </code>
          ))}
        </p>
      )}
      {showsLegacy && (
        <StatusLine state="failed">
          {sentences(tooOld, t('In Steam, choose None under Properties, Betas.'))}
        </StatusLine>
      )}
      {refusal === 'not_game' && (
        <StatusLine state="failed">
          {t(
            "That folder doesn't have Stardew Valley in it. Pick the folder with Stardew Valley.dll in it.",
          )}
        </StatusLine>
      )}
      {!refusal && <p>{t('Installed somewhere else? Choose the game folder.')}</p>}
      <div className={styles.actions}>
        <Button onClick={lookForInstall}>{t('Check again')}</Button>
        <Button kind="quiet" onClick={chooseFolder}>
          {t('Choose folder')}
        </Button>
      </div>
    </>
  );
}

/** Returns what the setup will change in the user's game. */
function setupCopy(state: StardewInstallState | null): Message {
  if (state?.smapiTooOld)
    return msg(
      "Your SMAPI {version} is too old for Kez. This updates it, also for your other mods (about 42 MB, from its official release), and adds Kez's helper mod to your game. The game must be closed.",
    );
  return state?.smapiInstalled
    ? msg(
        "SMAPI is installed. Kez's helper mod still needs to be added to your game, a few seconds of setup.",
      )
    : msg(
        "This installs SMAPI, the mod loader Stardew Valley uses (about 42 MB, from its official release), and adds Kez's helper mod to your game. One-time setup; the game must be closed.",
      );
}

function HelperStep({ state }: { state: StardewInstallState | null }) {
  const t = useT();
  if (state?.ready) return <p>{t("SMAPI and Kez's helper are in the game.")}</p>;
  if (state?.versionOk === false) return <OldGame {...state} />;
  return (
    <>
      <p>{t(setupCopy(state), { version: state?.smapiVersion ?? '' })}</p>
      <InstallHelper />
    </>
  );
}

interface FarmStepProps {
  state: StardewInstallState | null;
  farm?: StardewWorldState;
}

function FarmStep({ state, farm }: FarmStepProps) {
  const t = useT();
  const option = steamLaunchOption(state);
  const isReady = state?.ready === true;
  const isAtTitle = farm?.kind === 'game_running_no_save';
  const isOpen = farm?.kind === 'open';
  const isSilent = useModSilent(isReady && !isOpen && !isAtTitle);
  const waiting = <StatusLine state="working">{t('Waiting for your farm...')}</StatusLine>;
  if (isOpen) return <p>{t('Your farm is open: {farm}.', { farm: farmLabel(farm) })}</p>;
  if (isAtTitle) {
    return (
      <>
        <p>
          {t(
            'Stardew Valley is running. Load the farm you want to play on; your companion joins as soon as it is open.',
          )}
        </p>
        {waiting}
      </>
    );
  }
  return (
    <>
      <p>
        {t(
          'Start Stardew Valley with Kez, load your farm, and press Launch. Kez keeps looking for your farm while you do.',
        )}
      </p>
      <LaunchGame />
      {isSilent ? (
        <StatusLine state="failed">
          {t(
            "Stardew Valley is running, but Kez's helper isn't answering. The game has to start through SMAPI: close it, then press Launch Stardew Valley (with Kez).",
          )}
        </StatusLine>
      ) : (
        isReady && waiting
      )}
      {option && <SteamNote option={option} />}
    </>
  );
}
