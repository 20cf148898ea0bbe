import { useT } from '../i18n/lang';
import styles from './AvatarButton.module.css';
import { GamepadIcon, PhoneIcon } from './icons';
import { PixelPortrait } from './PixelPortrait';

/** What the companion is doing at the moment. */
type Activity = 'call' | 'game';

interface AvatarButtonProps {
  characterId: string;
  characterName: string;
  portraitImage: string | null;
  /** The screen shows this companion. */
  active: boolean;
  /** She is in a game or joining one. */
  summoned: boolean;
  activity: Activity | null;
  /** The keyboard shortcut. */
  keys?: string;
  onClick: () => void;
}

/** A companion's portrait on the rail. */
export function AvatarButton({
  characterId,
  characterName: name,
  portraitImage,
  active,
  summoned,
  activity,
  keys,
  onClick,
}: AvatarButtonProps) {
  const t = useT();
  const label = {
    none: name,
    call: t('{name}, on a call', { name }),
    game: t('{name}, playing a game', { name }),
  }[activity ?? 'none'];
  return (
    <button
      type="button"
      className={styles.socket}
      data-tip={name}
      data-tip-at="beside"
      data-summoned={summoned || undefined}
      aria-label={label}
      aria-keyshortcuts={keys}
      aria-current={active ? 'page' : undefined}
      onClick={onClick}
    >
      <PixelPortrait
        seed={characterId + name}
        portraitImage={portraitImage}
        size={40}
        round
        aria-hidden
      />
      {activity && (
        <span className={styles.badge}>
          {activity === 'call' ? <PhoneIcon size={8} /> : <GamepadIcon size={9} single />}
        </span>
      )}
    </button>
  );
}
