import { useVoiceStore } from '../controller/voiceStore';
import { CallLines } from './CallLines';
import { CallNotices } from './CallNotices';
import styles from './CallTalk.module.css';

interface CallTalkProps {
  characterId: string;
  /** Lines of the call that the chat shows. */
  typed: ReadonlySet<string>;
}

/** What is said on the call with a companion, above the field of her chat. */
export function CallTalk({ characterId, typed }: CallTalkProps) {
  const isThere = useVoiceStore(({ participants }) => participants.includes(characterId));
  if (!isThere) return null;
  return (
    <div className={styles.talk}>
      <CallLines except={typed} />
      <CallNotices />
    </div>
  );
}
