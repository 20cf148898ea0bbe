import { Button } from '../../components/Button';
import { useT } from '../../i18n/lang';
import { replayIntro } from '../../room/flows/moves';
import { ProfileRow } from '../ProfileRow';
import { useProfile } from '../profile';

/** The film that linked the first companion to the desktop, once more. */
export function IntroRow() {
  const t = useT();
  const { companion, act } = useProfile();
  return (
    <ProfileRow row="intro" label={t('RazodAdad intro')}>
      <Button
        kind="secondary"
        size="sm"
        onClick={() => {
          act('replay_intro');
          replayIntro(companion.id, 'gear');
        }}
      >
        {t('Replay')}
      </Button>
    </ProfileRow>
  );
}
