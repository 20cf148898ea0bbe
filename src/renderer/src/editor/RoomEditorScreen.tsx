import type { EditorOpenedFrom } from '#shared/rooms/stage';
import { useUiStore } from '../stores/uiStore';
import { CompanionRoomEditor } from './CompanionRoomEditor';

interface RoomEditorScreenProps {
  characterId: string;
  openedFrom?: EditorOpenedFrom;
  desktop?: boolean;
}

/** The editor of a room; closing it leads to whoever lives there. */
export default function RoomEditorScreen(props: RoomEditorScreenProps) {
  const { characterId, desktop = false } = props;
  const toChat = () => useUiStore.getState().navigate({ kind: 'chat', characterId });
  return <CompanionRoomEditor key={`${characterId} ${desktop}`} {...props} onClose={toChat} />;
}
