import type { Character } from '#shared/character';
import { openCall } from '../call/screens/openCall';
import { Button } from '../components/Button';
import { CompanionPane } from '../components/CompanionPane';
import { CloseIcon } from '../components/icons';
import { PixelPortrait } from '../components/PixelPortrait';
import { portraitWords } from '../components/portraitWords';
import { UserFace } from '../components/UserFace';
import { useConnectingLabel } from '../games/connecting';
import { useDoing } from '../games/dashboard/doing';
import { PlayButton } from '../games/PlayButton';
import { useT } from '../i18n/lang';
import { useGameStatus } from '../stores/companions';
import { leaveGame, useDataStore } from '../stores/dataStore';
import { wayTo } from '../stores/uiStore';
import { useHandle } from '../stores/useHandle';
import { useChat } from './chatStore';
import { kindLineOf } from './kindLine';
import type { Role, Speakers } from './MessageRow';
import { Presence, type PresenceOf } from './Presence';
import styles from './ProfilePanel.module.css';

interface ProfilePanelProps {
  card: Role;
  speakers: Speakers;
  character?: Character;
  presence: PresenceOf;
  /** It covers the chat, because there is no room beside it. */
  isOver: boolean;
  onClose: () => void;
}

/** The companion's or the user's profile card beside the chat. */
export function ProfilePanel({
  card,
  speakers,
  character,
  presence,
  isOver,
  onClose,
}: ProfilePanelProps) {
  const t = useT();
  // The portrait looks down while the companion reads or types.
  const doing = useChat(character?.id ?? '', (chat) => chat.doing);
  const userPicture = useDataStore((state) => state.userPicture);
  const isCompanion = card === 'companion';
  const { name } = speakers[card];
  return (
    <CompanionPane
      companion={isCompanion ? character : undefined}
      className={styles.panel}
      data-over={isOver || undefined}
      aria-label={isCompanion ? t('{name} details', { name }) : t('You')}
    >
      <Button
        kind="quiet"
        className={styles.close}
        icon={<CloseIcon size={16} />}
        aria-label={t('Close profile')}
        onClick={onClose}
      />
      {isCompanion && character ? (
        <PixelPortrait
          seed={character.id + character.name}
          portraitImage={character.portrait_image}
          size={190}
          looksDown={doing !== null}
          className={styles.art}
          aria-label={portraitWords(character)}
        />
      ) : (
        <UserFace picture={isCompanion ? null : userPicture} size={190} className={styles.art} />
      )}
      <h2>{name}</h2>
      {isCompanion ? <Tag id={character?.public_id} /> : <UserTag />}
      <p>{isCompanion ? character && kindLineOf(character, t) : t('Human')}</p>
      {isCompanion && <Presence {...presence} />}
      {isCompanion && character && <GameActivity characterId={character.id} />}
      {isCompanion && character && (
        <div className={styles.more}>
          <GameButton characterId={character.id} />
          <Button kind="secondary" fullWidth onClick={() => openCall(character.id)}>
            {t('Call')}
          </Button>
          <Button
            kind="secondary"
            fullWidth
            {...wayTo({ kind: 'character', characterId: character.id, from: 'chat' })}
          >
            {t('Profile')}
          </Button>
        </div>
      )}
    </CompanionPane>
  );
}

const Tag = ({ id }: { id: string | null | undefined }) => id && <small>#{id}</small>;
const UserTag = () => <Tag id={useHandle()} />;

/** What the companion is doing in a game. */
function GameActivity({ characterId }: { characterId: string }) {
  const activity = useDoing(characterId);
  return activity && <p>{activity}</p>;
}

/** Invites the companion into a game, or ends the one she is in. */
function GameButton({ characterId }: { characterId: string }) {
  const t = useT();
  const status = useGameStatus(characterId);
  const connecting = useConnectingLabel(status);
  if (connecting) {
    return (
      <Button kind="secondary" fullWidth disabled>
        {connecting}
      </Button>
    );
  }
  return status?.kind === 'online' ? (
    <Button kind="danger" fullWidth onClick={() => leaveGame(characterId, status.game)}>
      {t('Disconnect')}
    </Button>
  ) : (
    <PlayButton characterId={characterId} kind="secondary" fullWidth>
      {t('Play')}
    </PlayButton>
  );
}
