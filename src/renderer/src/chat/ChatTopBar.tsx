import type { Character } from '#shared/character';
import { Button } from '../components/Button';
import { ArrowIcon } from '../components/icons';
import { Presence, type PresenceOf } from '../home/Presence';
import { useT } from '../i18n/lang';
import { wayTo } from '../stores/uiStore';
import styles from './ChatTopBar.module.css';
import type { Speakers } from './MessageRow';

interface ChatTopBarProps {
  companion: Speakers['companion'];
  publicId?: Character['public_id'];
  presence: PresenceOf;
  /** Her card is open beside the chat. */
  cardOpen: boolean;
  onOpenCard: () => void;
}

export function ChatTopBar({
  companion: { name, face },
  publicId,
  presence,
  cardOpen,
  onOpenCard,
}: ChatTopBarProps) {
  const t = useT();
  return (
    <header className={styles.bar}>
      <Button
        kind="quiet"
        icon={<ArrowIcon dir="left" />}
        aria-label={t('Back')}
        {...wayTo({ kind: 'home' })}
      />
      <h1 className={styles.who} aria-label={name}>
        <button
          type="button"
          aria-label={t("Open {name}'s profile", { name })}
          aria-expanded={cardOpen}
          onClick={onOpenCard}
        >
          {face}
          <span>{name}</span>
        </button>
      </h1>
      {publicId && <small className={styles.tag}>#{publicId}</small>}
      {!cardOpen && <Presence {...presence} />}
    </header>
  );
}
