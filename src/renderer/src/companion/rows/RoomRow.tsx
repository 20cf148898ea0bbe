import type { RoomPayload } from '#shared/rooms/pack';
import { ROOM_PRESET_LABEL } from '#shared/rooms/presetLabel';
import { Button } from '../../components/Button';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { useFollowed } from '../../link/useFollowed';
import { openRoomEditor } from '../../room/flows/moves';
import { ProfileRow } from '../ProfileRow';
import { useProfile } from '../profile';

/** The kind of the companion's room, and a button to edit it. */
export function RoomRow() {
  const t = useT();
  const { companion, trackAction } = useProfile();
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
          trackAction('edit_room');
          openRoomEditor(id, 'gear');
        }}
      >
        {t('Edit room')}
      </Button>
    </ProfileRow>
  );
}

/** Returns the companion's stored room, and follows its changes; `undefined` until loaded. */
const useStoredRoom = (characterId: string): RoomPayload | undefined =>
  useFollowed(
    characterId,
    (listener) =>
      kez.onKezlinkRoomChanged((changed) => {
        if (changed === characterId) kez.kezlinkRoomGet(characterId).then(listener, () => {});
      }),
    () => kez.kezlinkRoomGet(characterId),
  );
