import type { RoomPayload } from '#shared/rooms/pack';
import { ROOM_PRESET_LABEL } from '#shared/rooms/presetLabel';
import { Button } from '../../components/Button';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { useFollowed } from '../../link/useFollowed';
import { openRoomEditor } from '../../room/flows/moves';
import { ProfileRow } from '../ProfileRow';
import { useProfile } from '../profile';

/** What kind of room she has, and the way to furnish it. */
export function RoomRow() {
  const t = useT();
  const { companion, act } = useProfile();
  const { id } = companion;
  const room = useStoredRoom(id);
  return (
    <ProfileRow
      row="room"
      label={t('Room')}
      value={room && (room.saved ? t(ROOM_PRESET_LABEL[room.state.preset]) : t('Not set up yet'))}
    >
      <Button
        kind="secondary"
        size="sm"
        onClick={() => {
          act('edit_room');
          openRoomEditor(id, 'gear');
        }}
      >
        {t('Edit room')}
      </Button>
    </ProfileRow>
  );
}

/** Her room as it is now; without an answer nothing is said of it. */
const useStoredRoom = (characterId: string): RoomPayload | undefined =>
  useFollowed(
    characterId,
    (take) =>
      kez.onKezlinkRoomChanged((changed) => {
        if (changed === characterId) kez.kezlinkRoomGet(characterId).then(take, () => {});
      }),
    () => kez.kezlinkRoomGet(characterId),
  );
