import type { ChatMessage } from '#shared/chatMessage';
import { TextButton } from '../components/TextButton';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import styles from './ClipCard.module.css';

interface ClipCardProps {
  clip: NonNullable<ChatMessage['clip']>;
  /** What she says above it, which may tell already what there is to see. */
  line: string;
  /** Outside of the row it is out of the Tab key's way. */
  tabIndex: number;
}

/** A moment that a companion kept of what the user showed her. */
export function ClipCard({ clip: { path, reason }, line, tabIndex }: ClipCardProps) {
  const t = useT();
  // Its folder has her name, and the program serves nothing else from there.
  const [characterId, file] = path.split(/[\\/]/).slice(-2);
  return (
    <figure className={styles.clip}>
      <video
        src={`kez-clip://local/${characterId}/${file}`}
        aria-label={reason}
        tabIndex={tabIndex}
        controls
        muted
        preload="metadata"
      />
      <figcaption>
        <span>{reason !== line && reason}</span>
        <TextButton
          tabIndex={tabIndex}
          onClick={() => kez.backseatRevealClip(path).catch(() => {})}
        >
          {t('Show file')}
        </TextButton>
      </figcaption>
    </figure>
  );
}
