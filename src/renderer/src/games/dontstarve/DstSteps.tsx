import { GAME_NAMES } from '#shared/games/names';
import { useT } from '../../i18n/lang';
import { SetupList } from '../SetupList';
import { useLookingForInstall } from './install';
import { useSetupSteps } from './setupSteps';

/** The remaining setup steps, shown after the user has called a companion. */
export function DstSteps() {
  const t = useT();
  const { steps } = useSetupSteps();
  useLookingForInstall(true);
  return (
    <SetupList
      aria-label={t('{game} setup steps', { game: t(GAME_NAMES.dontstarve) })}
      steps={steps}
    />
  );
}
