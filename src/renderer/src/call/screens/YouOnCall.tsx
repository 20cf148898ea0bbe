import { MicOffIcon } from '../../components/icons';
import { UserFace } from '../../components/UserFace';
import { useT } from '../../i18n/lang';
import { useDataStore } from '../../stores/dataStore';
import { useVoiceStore } from '../controller/voiceStore';
import styles from './YouOnCall.module.css';

/** The user on a call, small beside the companions. `faceAlone` leaves out the name. */
export function YouOnCall({ faceAlone = false }) {
  const t = useT();
  const name = useDataStore((state) => state.userName) || t('You');
  const picture = useDataStore((state) => state.userPicture);
  const muted = useVoiceStore((state) => state.muted);
  const isSpeaking = useVoiceStore(({ userSpeaking }) => userSpeaking) && !muted;
  return (
    <span
      className={styles.you}
      data-speaking={isSpeaking || undefined}
      data-alone={faceAlone || undefined}
    >
      <UserFace picture={picture} size={28} />
      {!faceAlone && name}
      {!faceAlone && muted && <MicOffIcon size={14} />}
    </span>
  );
}
