import type { Character } from '#shared/character';
import { canWatch } from '#shared/games/catalogue';
import { openCall } from '../call/screens/openCall';
import { Button } from '../components/Button';
import { ArrowIcon, GamepadIcon, PhoneIcon } from '../components/icons';
import { KEYS } from '../components/keys';
import { onSingleClick } from '../components/onSingleClick';
import { PlayButton } from '../games/PlayButton';
import { useT } from '../i18n/lang';
import { RazodadadButton } from '../room/flows/RazodadadButton';
import { useUiStore, wayTo } from '../stores/uiStore';
import { BackseatButton } from './BackseatButton';
import styles from './ChatTopBar.module.css';
import type { Speakers } from './MessageRow';
import { Presence, type PresenceOf } from './Presence';

interface ChatTopBarProps {
  characterId: string;
  companion: Speakers['companion'];
  publicId?: Character['public_id'];
  presence?: PresenceOf;
  /** The profile card is open beside the chat. */
  cardOpen: boolean;
  onOpenCard: () => void;
}

export function ChatTopBar({
  characterId,
  companion: { name, face },
  publicId,
  presence,
  cardOpen,
  onOpenCard,
}: ChatTopBarProps) {
  const t = useT();
  const isCall = useUiStore(({ view }) => view.kind === 'voice-call');
  const chatLink = wayTo({ kind: 'chat', characterId });
  const phoneLink = isCall
    ? chatLink
    : { ...wayTo({ kind: 'voice-call', characterId }), onClick: () => openCall(characterId) };
  return (
    <header className={styles.bar}>
      <Button
        kind="quiet"
        icon={<ArrowIcon dir="left" />}
        aria-label={t('Back')}
        aria-keyshortcuts={KEYS.back}
        {...(isCall ? chatLink : wayTo({ kind: 'home' }))}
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
      {!cardOpen && presence && <Presence {...presence} />}
      <div className={styles.space} />
      <PlayButton
        characterId={characterId}
        kind="quiet"
        icon={<GamepadIcon />}
        aria-label={t('Play together')}
        data-tutorial="games-btn"
      />
      {canWatch() && <BackseatButton characterId={characterId} />}
      <RazodadadButton characterId={characterId} name={name} />
      <Button
        kind={isCall ? 'soft' : 'quiet'}
        icon={<PhoneIcon />}
        aria-label={isCall ? t('Back to chat') : t('Voice call')}
        data-tutorial="call-btn"
        {...phoneLink}
        // The call screen has its way back in the same place, so ignore double clicks.
        onClick={onSingleClick(phoneLink.onClick)}
      />
    </header>
  );
}
