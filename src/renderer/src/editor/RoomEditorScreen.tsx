import { useEffect } from 'react';
import type { EditorOpenedFrom } from '#shared/rooms/stage';
import { kez } from '../link/kez';
import { hintAtDesktop } from '../room/flows/flowStore';
import { movedInId, useKezlinkStore } from '../stores/kezlinkStore';
import { useUiStore } from '../stores/uiStore';
import { CompanionRoomEditor } from './CompanionRoomEditor';

interface RoomEditorScreenProps {
  characterId: string;
  openedFrom?: EditorOpenedFrom;
  desktop?: boolean;
}

/**
 * The editor as a screen. Closing it returns to the companion's page or to the one on the desktop.
 */
export default function RoomEditorScreen(props: RoomEditorScreenProps) {
  const { characterId, openedFrom, desktop = false } = props;
  useDesktopNews(characterId, desktop);
  const goBack = () =>
    useUiStore
      .getState()
      .navigate(
        openedFrom === 'gear'
          ? { kind: 'character', characterId, tab: 'razodadad' }
          : { kind: 'chat', characterId },
      );
  return <CompanionRoomEditor key={`${characterId} ${desktop}`} {...props} onClose={goBack} />;
}

/** After editing in the window, reports that the companion's room on the desktop has changed too. */
function useDesktopNews(characterId: string, desktop: boolean): void {
  useEffect(() => {
    if (desktop) return;
    let hasChanged = false;
    const end = kez.onKezlinkRoomChanged((changed) => {
      hasChanged ||= changed === characterId;
    });
    return () => {
      end();
      const resident = movedInId(useKezlinkStore.getState().status);
      if (hasChanged && resident === characterId) hintAtDesktop('updated', characterId);
    };
  }, [characterId, desktop]);
}
