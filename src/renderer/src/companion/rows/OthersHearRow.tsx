import { sharedVoiceIdOf } from '#shared/voice/choice';
import { Button } from '../../components/Button';
import { useT } from '../../i18n/lang';
import { ProfileRow } from '../ProfileRow';
import { useProfile } from '../profile';
import { effectiveSharedVoice, poolVoiceLabel, useSharedVoiceInfo } from '../voice/sharedVoice';

/** The voice that other users hear in place of the user's own. */
export function OthersHearRow() {
  const t = useT();
  const { companion, trackAction, showTab } = useProfile();
  const { pool, defaultId } = useSharedVoiceInfo(companion.id);
  const sharedVoiceId = effectiveSharedVoice(sharedVoiceIdOf(companion.metadata), defaultId, pool);
  return (
    <ProfileRow
      row="others_hear"
      label={t('Others will hear')}
      tip={t('Your own ElevenLabs voice only plays for you. Other players hear this Kez voice.')}
      value={poolVoiceLabel(sharedVoiceId, pool) ?? t('A Kez voice')}
    >
      <Button
        kind="quiet"
        size="sm"
        onClick={() => {
          trackAction('others_hear');
          showTab('voice');
        }}
      >
        {t('Change')}
      </Button>
    </ProfileRow>
  );
}
