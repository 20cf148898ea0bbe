import type { ChatMessage } from '#shared/chatMessage';
import { TextButton } from '../components/TextButton';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import styles from './ClipCard.module.css';

interface ClipCardProps {
  clip: NonNullable<ChatMessage['clip']>;
  /** The companion's message above the clip. The caption doesn't repeat it. */
  line: string;
  /** -1 keeps it out of the tab order while its row isn't focused. */
  tabIndex: number;
}

/** A video clip that a companion saved while the user shared their screen. */
export function ClipCard({ clip: { path, reason }, line, tabIndex }: ClipCardProps) {
  const t = useT();
  // The clip's folder is named after the companion's id. The program serves only clips from there.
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
