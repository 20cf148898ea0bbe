import { useT } from '../../i18n/lang';
import { usePreference } from '../../stores/preferences';
import { useVoiceStore } from '../controller/voiceStore';
import styles from './CallLines.module.css';
import { SpokenLine } from './SpokenLine';

/** What was said last, for whoever wants to read along; beside her mouth on her own meadow. */
export function CallLines({ inScene = false }: { inScene?: boolean }) {
  const t = useT();
  const [shown] = usePreference('call_captions');
  const { lastHeard, lastSpoken } = useVoiceStore();
  if (!shown || !(lastHeard || lastSpoken)) return null;
  return (
    <div className={inScene ? styles.bubbles : styles.lines}>
      {lastHeard && <p className={styles.you}>{t('You: {text}', { text: lastHeard })}</p>}
      {lastSpoken && <SpokenLine className={styles.her}>{lastSpoken}</SpokenLine>}
    </div>
  );
}
