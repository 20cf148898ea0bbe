import { readCode } from '#shared/codedError';
import { GAME_NAMES } from '#shared/games/names';
import { STARDEW_MIN_GAME_VERSION, type StardewInstallState } from '#shared/stardew/install';
import type { StardewWorldState } from '#shared/stardew/world';
import { Button } from '../../components/Button';
import { PercentBar } from '../../components/PercentBar';
import { StatusLine } from '../../components/StatusLine';
import { ERROR_COPY } from '../../errors/errorCopy';
import { userFacingError } from '../../errors/userFacingError';
import { useT } from '../../i18n/lang';
import type { Setup } from '../LaunchScene';
import { useFarm, useModSilent } from './farm';
import {
  chooseFolder,
  failureCopy,
  install,
  launchGame,
  lookForInstall,
  progressLine,
  useInstall,
} from './install';
import styles from './Setup.module.css';
import { SteamNote } from './SteamNote';

/** What it takes until a companion can join, and how far the user is. */
export function useSetupSteps(): Setup {
  const t = useT();
  const state = useInstall((found) => found.state);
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

/** Where the game was looked for is told of so many folders. */
const FOLDERS_SHOWN = 4;

function GameStep({ state }: { state: StardewInstallState | null }) {
  const t = useT();
  const refusal = useInstall((found) => found.refusal);
  if (!state) {
    return <StatusLine state="working">{t('Checking your Stardew Valley install...')}</StatusLine>;
  }
  const { gamePath, gameVersion, versionOk, candidates } = state;
  const tooOld = t(
    'This Stardew Valley is too old for Kez. Update the game to {min} or newer, then check again.',
    { min: STARDEW_MIN_GAME_VERSION },
  );
  const checkAgain = <Button onClick={lookForInstall}>{t('Check again')}</Button>;
  if (gamePath) {
    const isOld = versionOk === false;
    return (
      <>
        {isOld ? (
          <StatusLine state="failed">{tooOld}</StatusLine>
        ) : (
          <p>{t('Stardew Valley is installed.')}</p>
        )}
        <code className={styles.detail}>
          {gamePath}
          {isOld && gameVersion && ` (${gameVersion})`}
        </code>
        {isOld && checkAgain}
      </>
    );
  }
  return (
    <>
      <p>
        {t(
          'Install Stardew Valley (Steam or GOG) on this computer, then check again. We looked in:',
        )}
        {candidates.slice(0, FOLDERS_SHOWN).map((folder) => (
          <code key={folder} className={styles.detail}>
            {folder}
          </code>
        ))}
      </p>
      <p>{t('Installed somewhere else? Choose the game folder.')}</p>
      {refusal && (
        <StatusLine state="failed">
          {refusal === 'legacy'
            ? tooOld
            : t(
                "That folder doesn't have Stardew Valley in it. Pick the folder with Stardew Valley.dll in it.",
              )}
        </StatusLine>
      )}
      <div className={styles.actions}>
        {checkAgain}
        <Button kind="quiet" onClick={chooseFolder}>
          {t('Choose folder')}
        </Button>
      </div>
    </>
  );
}

function HelperStep({ state }: { state: StardewInstallState | null }) {
  const t = useT();
  const { progress, failure } = useInstall();
  if (state?.ready) return <p>{t("SMAPI and Kez's helper are in the game.")}</p>;
  const hasLoader = state?.smapiInstalled === true;
  const failed = failure ? failureCopy(failure) : null;
  const isRemoved = !failed && state?.smapiRemoved;
  return (
    <>
      <p>
        {hasLoader
          ? t(
              "SMAPI is installed. Kez's helper mod still needs to be added to your game, a few seconds of setup.",
            )
          : t(
              "This installs SMAPI, the mod loader Stardew Valley uses (about 42 MB, from its official release), and adds Kez's helper mod to your game. One-time setup; the game must be closed.",
            )}
      </p>
      {progress && <SetupProgress />}
      {!progress && failed && (
        <>
          <StatusLine state="failed">{t(failed.copy)}</StatusLine>
          {failed.detail && <code className={styles.detail}>{failed.detail}</code>}
        </>
      )}
      {!progress && isRemoved && (
        <StatusLine state="failed">{t(ERROR_COPY.SMAPI_ANTIVIRUS_SUSPECTED)}</StatusLine>
      )}
      <div className={styles.actions}>
        <Button disabled={!state?.gamePath} aria-disabled={progress !== null} onClick={install}>
          {progress
            ? t('Setting up...')
            : hasLoader
              ? t("Add Kez's helper")
              : t("Install SMAPI + Kez's helper")}
        </Button>
        <Button kind="quiet" aria-disabled={progress !== null} onClick={lookForInstall}>
          {t('Check again')}
        </Button>
      </div>
    </>
  );
}

function SetupProgress() {
  const t = useT();
  const progress = useInstall((found) => found.progress);
  if (!progress) return null;
  const { line, pct } = progressLine(progress);
  return (
    <>
      <StatusLine state="working">{t(line, { pct: pct ?? 0 })}</StatusLine>
      {pct !== null && (
        <PercentBar
          value={pct}
          size="md"
          hideLabel
          label={t('Setup progress, {pct} percent', { pct })}
        />
      )}
    </>
  );
}

interface FarmStepProps {
  state: StardewInstallState | null;
  farm?: StardewWorldState;
}

function FarmStep({ state, farm }: FarmStepProps) {
  const t = useT();
  const { isLaunching, launchFailure } = useInstall();
  const isReady = state?.ready === true;
  const isAtTitle = farm?.kind === 'game_running_no_save';
  const isOpen = farm?.kind === 'open';
  const isSilent = useModSilent(isReady && !isOpen && !isAtTitle);
  const waiting = <StatusLine state="working">{t('Waiting for your farm...')}</StatusLine>;
  if (isOpen) return <p>{t('Your farm is open: {farm}.', { farm: farm.label ?? '' })}</p>;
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
      <Button disabled={!isReady} aria-disabled={isLaunching} onClick={launchGame}>
        {isLaunching ? t('Starting...') : t('Launch Stardew Valley (with Kez)')}
      </Button>
      {launchFailure && (
        <p role="status">{userFacingError(readCode(launchFailure)?.detail ?? launchFailure)}</p>
      )}
      {state?.platform === 'win32' && state.gamePath && <SteamNote gamePath={state.gamePath} />}
      {isSilent ? (
        <StatusLine state="failed">
          {t(
            "Stardew Valley is running, but Kez's helper isn't answering. The game has to start through SMAPI: close it, then press Launch Stardew Valley (with Kez).",
          )}
        </StatusLine>
      ) : (
        isReady && waiting
      )}
    </>
  );
}
