/*
 * Shows the launch scene for one companion, with either a launch button or a notice that another
 * companion holds the only place. The setup steps feed `useLaunch`, and its result decides whether
 * the install is polled and which parts of the scene appear. World, summon and survivor state come
 * from shared stores, so the panel follows changes made elsewhere without keeping any state
 * itself.
 */
import { effectiveDstUsername } from '#shared/playerNames';
import { StatusLine } from '../../components/StatusLine';
import { useT } from '../../i18n/lang';
import { inSentence } from '../../i18n/sentences';
import { useCompanion, useGameStatus } from '../../stores/companions';
import { useDataStore } from '../../stores/dataStore';
import { LaunchButton, LaunchScene, useLaunch } from '../LaunchScene';
import { useCompanionTrouble } from '../trouble';
import { PHASES, phaseOf, seasonOf } from './clock';
import { useLookingForInstall } from './install';
import styles from './Launch.module.css';
import { SurvivorChoice } from './SurvivorChoice';
import { useSetupSteps } from './setupSteps';
import { useDstWorld } from './world';

/** The panel that calls a companion into the user's world in Don't Starve Together. */
export function DstLaunchPanel({ characterId }: { characterId: string }) {
  const t = useT();
  const companion = useCompanion(characterId);
  const status = useGameStatus(characterId);
  const occupant = useOccupant(characterId);
  // A season or phase missing from an open world is shown as "?". A name that clock.ts doesn't
  // know becomes autumn or day instead.
  const world = useDstWorld();
  const trouble = useCompanionTrouble(characterId, { isWorldOpen: world?.kind === 'open' });
  const launch = useLaunch('dontstarve', useSetupSteps());
  // While the guide is showing and no world is open, the install is checked every three seconds.
  // Otherwise it is checked once on mount and once more whenever this flag changes.
  useLookingForInstall(launch.guide.mode !== null && world?.kind !== 'open');
  // Until the setup is complete, the launch button stays, even if the place is taken. It also
  // stays while this companion is connecting, so her own attempt isn't replaced by the notice.
  const isTaken = occupant && launch.isComplete && status?.kind !== 'connecting';
  return (
    <LaunchScene launch={launch} background={<img src="./img/games/dontstarve.webp" alt="" />}>
      {isTaken ? (
        <StatusLine state="off">
          {t(
            "{other} is already in this world. Don't Starve Together fits one companion at a time, so disconnect {other} first.",
            { other: occupant },
          )}
        </StatusLine>
      ) : (
        <div className={styles.way}>
          <LaunchButton launch={launch} characterId={characterId} />
          {world?.kind === 'open' && (
            <StatusLine state="good">
              {t('Day {day}, {season}, {phase}', {
                day: world.day,
                season: world.season ? inSentence(t(seasonOf(world.season).name)) : '?',
                phase: world.phase ? inSentence(t(PHASES[phaseOf(world.phase)])) : '?',
              })}
            </StatusLine>
          )}
        </div>
      )}
      {trouble && <StatusLine state="failed">{trouble}</StatusLine>}
      {launch.isComplete && (
        <p>
          {t('{name} will appear as "{ingame}" next to you.', {
            name: companion?.name ?? t('Your companion'),
            ingame: effectiveDstUsername(companion ?? { name: '' }),
          })}
        </p>
      )}
      <SurvivorChoice characterId={characterId} />
    </LaunchScene>
  );
}

/** Returns the name of another companion in the game, which has room for only one. */
function useOccupant(characterId: string): string | undefined {
  const t = useT();
  // The selector returns the stored summon itself and not a new object, so the component doesn't
  // render again for unrelated changes in the store.
  const other = useDataStore(({ summons }) =>
    Object.values(summons).find(
      ({ characterId: id, game, kind }) =>
        id !== characterId && game === 'dontstarve' && (kind === 'connecting' || kind === 'online'),
    ),
  );
  // Hooks must run on every render, so an empty id stands in when there is no other companion.
  const companion = useCompanion(other?.characterId ?? '');
  return other && (companion?.name ?? t('Another companion'));
}
