import { StatusLine } from '../../components/StatusLine';
import { useT } from '../../i18n/lang';
import { useFarm } from './farm';
import { InstallHelper } from './InstallHelper';
import { useInstall, useLookingForInstall } from './install';
import { LaunchGame } from './LaunchGame';
import { OldGame } from './OldGame';
import styles from './Setup.module.css';

/** The next setup step, shown after the user has called a companion. */
export function NextSetupStep() {
  useLookingForInstall();
  return (
    <div className={styles.way}>
      <StepBody />
    </div>
  );
}

function StepBody() {
  const t = useT();
  const state = useInstall((store) => store.state);
  const farm = useFarm();
  if (!state) {
    return <StatusLine state="working">{t('Checking your Stardew Valley install...')}</StatusLine>;
  }
  if (!state.gamePath) {
    return (
      <p>
        {t(
          'Stardew Valley was not found on this computer. Install it from Steam or GOG, then try again.',
        )}
      </p>
    );
  }
  if (!state.ready && state.versionOk === false) return <OldGame {...state} />;
  if (!state.ready) {
    return (
      <>
        <p>
          {t(
            "Kez's helper mod is not set up in your game yet. It is a one-time install (SMAPI plus the mod); the game must be closed.",
          )}
        </p>
        <InstallHelper />
      </>
    );
  }
  if (farm?.kind === 'game_running_no_save') {
    return (
      <p>
        {t(
          'Stardew Valley is running. Load the farm you want to play on; your companion joins as soon as it is open.',
        )}
      </p>
    );
  }
  return (
    <>
      <p>
        {t(
          'Kez could not find an open farm. Start Stardew Valley with Kez, load your farm, and your companion joins as soon as it appears.',
        )}
      </p>
      <LaunchGame />
    </>
  );
}
