import { useVoiceStore } from '../controller/voiceStore';
import { CallLines } from './CallLines';
import { CallNotices } from './CallNotices';
import styles from './CallTalk.module.css';

interface CallTalkProps {
  characterId: string;
  /** Lines that the chat already shows. */
  typed: ReadonlySet<string>;
}

/** The call's lines and notices above the text field of the chat. */
export function CallTalk({ characterId, typed }: CallTalkProps) {
  const isOnCall = useVoiceStore(({ participants }) => participants.includes(characterId));
  if (!isOnCall) return null;
  return (
    <div className={styles.talk}>
      <CallLines except={typed} />
      <CallNotices />
    </div>
  );
}
