import { Button } from '../../components/Button';
import { useT } from '../../i18n/lang';
import { replayIntro } from '../../room/flows/moves';
import { ProfileRow } from '../ProfileRow';
import { useProfile } from '../profile';

/** Replays the intro that was shown when the first companion moved onto the desktop. */
export function IntroRow() {
  const t = useT();
  const { companion, trackAction } = useProfile();
  return (
    <ProfileRow row="intro" label={t('RazodAdad intro')}>
      <Button
        kind="secondary"
        size="sm"
        onClick={() => {
          trackAction('replay_intro');
          replayIntro(companion.id, 'gear');
        }}
      >
        {t('Replay')}
      </Button>
    </ProfileRow>
  );
}
