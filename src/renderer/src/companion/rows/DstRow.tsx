import { dstSurvivor } from '#shared/dontstarve/survivors';
import { GAME_NAMES } from '#shared/games/names';
import { Button } from '../../components/Button';
import { launchGame } from '../../games/launch';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { useFollowed } from '../../link/useFollowed';
import { ProfileRow } from '../ProfileRow';
import { useProfile } from '../profile';

/** The companion's character in Don't Starve Together. It is chosen in the game's panel. */
export function DstRow() {
  const t = useT();
  const { companion, trackAction } = useProfile();
  const { id } = companion;
  const survivors = useFollowed(
    id,
    () => () => {},
    async () => (await kez.getConfig()).dst_survivor ?? {},
  );
  const chosen = survivors?.[id];
  return (
    <ProfileRow
      row="dst"
      label={t(GAME_NAMES.dontstarve)}
      value={
        survivors &&
        (chosen
          ? t('Plays as {survivor}', { survivor: dstSurvivor(chosen.prefab).name })
          : t('Picks on the first launch'))
      }
    >
      <Button
        kind="secondary"
        size="sm"
        onClick={() => {
          trackAction('dst_survivor');
          launchGame(id, 'dontstarve');
        }}
      >
        {t('Change')}
      </Button>
    </ProfileRow>
  );
}
