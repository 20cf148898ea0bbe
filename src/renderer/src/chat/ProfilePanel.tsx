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
  /** There is no room for it beside the chat. */
  isOver: boolean;
  onClose: () => void;
}

/** Who she is, or who the user is, beside the chat. */
export function ProfilePanel({
  card,
  speakers,
  character,
  presence,
  isOver,
  onClose,
}: ProfilePanelProps) {
  const t = useT();
  // She looks at what she reads and types.
  const doing = useChat(character?.id ?? '', (chat) => chat.doing);
  const userPicture = useDataStore((state) => state.userPicture);
  const hers = card === 'companion';
  const { name } = speakers[card];
  return (
    <CompanionPane
      companion={hers ? character : undefined}
      className={styles.panel}
      data-over={isOver || undefined}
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
          aria-label={portraitWords(character)}
        />
      ) : (
        <UserFace picture={hers ? null : userPicture} size={190} className={styles.art} />
      )}
      <h2>{name}</h2>
      {hers ? <Tag id={character?.public_id} /> : <UserTag />}
      <p>{hers ? character && kindLineOf(character, t) : t('Human')}</p>
      {hers && <Presence {...presence} />}
      {hers && character && <Deed characterId={character.id} />}
      {hers && character && (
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

/** What she does in a game. */
function Deed({ characterId }: { characterId: string }) {
  const deed = useDoing(characterId);
  return deed && <p>{deed}</p>;
}

/** Calls her into a game, or out of the one that she is in. */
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
