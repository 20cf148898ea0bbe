import { GAME_NAMES } from '#shared/games/names';
import { useT } from '../../i18n/lang';
import { SetupList } from '../SetupList';
import { useLookingForInstall } from './install';
import { useSetupSteps } from './setupSteps';

/** What is still missing until a companion can join, for whoever has called her already. */
export function StardewSteps() {
  const t = useT();
  const { steps } = useSetupSteps();
  useLookingForInstall();
  return (
    <SetupList
      aria-label={t('{game} setup steps', { game: t(GAME_NAMES.stardew) })}
      steps={steps}
    />
  );
}
