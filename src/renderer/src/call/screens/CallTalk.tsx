import { useVoiceStore } from '../controller/voiceStore';
import { CallLines } from './CallLines';
import { CallNotices } from './CallNotices';
import styles from './CallTalk.module.css';

/** The call with a companion, for whoever writes to her meanwhile. */
export function CallTalk({ characterId }: { characterId: string }) {
  const isThere = useVoiceStore(({ participants }) => participants.includes(characterId));
  if (!isThere) return null;
  return (
    <div className={styles.talk}>
      <CallLines />
      <CallNotices />
    </div>
  );
}
