import type { Character } from '#shared/character';
import { Button } from '../components/Button';
import { HerSide } from '../components/HerSide';
import { CloseIcon } from '../components/icons';
import { PixelPortrait } from '../components/PixelPortrait';
import { UserFace } from '../components/UserFace';
import { useT } from '../i18n/lang';
import { useDataStore } from '../stores/dataStore';
import { wayTo } from '../stores/uiStore';
import { useChat } from './chatStore';
import type { Role, Speakers } from './MessageRow';
import { Presence, type PresenceOf } from './Presence';
import styles from './ProfilePanel.module.css';

const KIND_LINE_MAX = 80;

interface ProfilePanelProps {
  card: Role;
  speakers: Speakers;
  character?: Character;
  presence: PresenceOf;
  onClose: () => void;
}

/** Who she is, or who the user is, beside the chat. */
export function ProfilePanel({ card, speakers, character, presence, onClose }: ProfilePanelProps) {
  const t = useT();
  // She looks at what she reads and types.
  const doing = useChat(character?.id ?? '', (chat) => chat.doing);
  const userPicture = useDataStore((state) => state.userPicture);
  const hers = card === 'companion';
  const { name } = speakers[card];
  return (
    <HerSide
      companion={hers ? character : undefined}
      className={styles.panel}
      aria-label={hers ? t('{name} details', { name }) : t('You')}
    >
      <Button
        kind="quiet"
        className={styles.close}
        icon={<CloseIcon size={16} />}
        aria-label={t('Close profile')}
        onClick={onClose}
      />
      {hers && character ? (
        <PixelPortrait
          seed={character.id + character.name}
          portraitImage={character.portrait_image}
          size={190}
          looksDown={doing !== null}
          className={styles.art}
          aria-label={name}
        />
      ) : (
        <UserFace picture={hers ? null : userPicture} size={190} className={styles.art} />
      )}
      <h2>{name}</h2>
      {hers && character?.public_id && <small>#{character.public_id}</small>}
      <p>{hers ? (kindLineOf(character) ?? t('Companion')) : t('Human')}</p>
      {hers && <Presence {...presence} />}
      {hers && character && (
        <Button
          kind="secondary"
          fullWidth
          className={styles.more}
          {...wayTo({ kind: 'character', characterId: character.id, from: 'chat' })}
        >
          {t('Profile')}
        </Button>
      )}
    </HerSide>
  );
}

/** Her description, where it is short enough to stand under her name. */
function kindLineOf(character?: Character): string | undefined {
  if (!character?.description) return undefined;
  const line = character.description.replace(/\s+/g, ' ').trim();
  const name = character.name.trim();
  const address = `${name}, `;
  const said = name && line.toLowerCase().startsWith(address.toLowerCase());
  const kind = (said ? line.slice(address.length) : line).replace(/[.\s]+$/, '');
  if (!kind || kind.length > KIND_LINE_MAX) return undefined;
  return kind.charAt(0).toUpperCase() + kind.slice(1);
}
