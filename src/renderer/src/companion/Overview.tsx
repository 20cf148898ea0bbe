import { useState } from 'react';
import { NO_VOICE_ID } from '#shared/voice/choice';
import { Button } from '../components/Button';
import { descriptionOf } from '../components/descriptionOf';
import { FlagIcon } from '../components/icons';
import { useT } from '../i18n/lang';
import { ReportCompanionModal } from './dialogs/ReportCompanionModal';
import styles from './Overview.module.css';
import { useProfile } from './profile';
import { UserText } from './UserText';
import { useVoiceLabel } from './voice/useVoiceLabel';
import { VoiceSampleButton } from './voice/VoiceSampleButton';

/** The description of another user's companion. */
export function Overview() {
  const t = useT();
  const { companion, kind, trackAction } = useProfile();
  const { name } = companion;
  const [reporting, setReporting] = useState(false);
  const description = descriptionOf(companion, t)?.trim();
  return (
    <div className={styles.overview}>
      {description && <UserText large lines={6} text={description} />}
      <VoiceLine />
      {kind === 'world' && (
        <Button
          kind="quiet"
          size="sm"
          icon={<FlagIcon size={12} />}
          aria-label={t('Report {name}', { name })}
          onClick={() => {
            trackAction('report');
            setReporting(true);
          }}
        >
          {t('Report')}
        </Button>
      )}
      {reporting && (
        <ReportCompanionModal companion={companion} onClose={() => setReporting(false)} />
      )}
    </div>
  );
}

/** The name of the companion's voice, with a sample. */
function VoiceLine() {
  const { companion } = useProfile();
  const voice = useVoiceLabel(companion, true);
  return (
    <p className={styles.voice}>
      {companion.metadata.voiceId !== NO_VOICE_ID && <VoiceSampleButton hasWords />}
      <span>{voice}</span>
    </p>
  );
}
