import { readCode } from '#shared/codedError';
import { Button } from '../../components/Button';
import { StatusLine } from '../../components/StatusLine';
import { userFacingError } from '../../errors/userFacingError';
import { useT } from '../../i18n/lang';
import { startStardew, useInstall } from './install';

/** A button that starts the game with Kez's mod. */
export function LaunchGame() {
  const t = useT();
  const { state, isLaunching, launchFailure } = useInstall();
  return (
    <>
      <Button disabled={!state?.ready} aria-disabled={isLaunching} onClick={startStardew}>
        {isLaunching ? t('Starting...') : t('Launch Stardew Valley (with Kez)')}
      </Button>
      {launchFailure && (
        <StatusLine state="failed">
          {userFacingError(readCode(launchFailure)?.detail ?? launchFailure)}
        </StatusLine>
      )}
    </>
  );
}
