import { useEffect, useEffectEvent, useLayoutEffect, useState } from 'react';
import type { EditorOpenedFrom } from '#shared/rooms/stage';
import { ScreenReaderText } from '../components/ScreenReaderText';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { useCompanion } from '../stores/companions';
import { useResident } from '../stores/kezlinkStore';
import { noteSurface, startSession } from './analytics/session';
import { keepUnsaved, openRoom } from './editorStore';
import { leaveGuide } from './guidedSetup';
import { RoomEditor } from './RoomEditor';
import { RoomTogether } from './together/RoomTogether';
import { useDesktopStage } from './useDesktopStage';

interface CompanionRoomEditorProps {
  characterId: string;
  onClose: () => void;
  openedFrom?: EditorOpenedFrom;
  /** Edits the room in place on the desktop. */
  desktop?: boolean;
}

/** The editor of a companion's room, in the window or on the desktop. */
export function CompanionRoomEditor({
  characterId,
  onClose,
  openedFrom = 'other',
  desktop = false,
}: CompanionRoomEditorProps) {
  const t = useT();
  const { staged, leaveDesktop } = useDesktopStage(desktop, characterId, openedFrom);
  const token = useToken(characterId);
  const isResident = useResident() === characterId;
  const name = useCompanion(characterId)?.name ?? '';

  const close = useEffectEvent(async () => {
    await leaveDesktop();
    onClose();
  });
  // Start the session before any child component tracks an event.
  useLayoutEffect(() => {
    let isClosing = false;
    const endSession = startSession({ characterId, openedFrom, surface: 'app' });
    void openRoom(characterId, () => {
      if (!isClosing) void close();
      isClosing = true;
    });
    const leave = () => {
      leaveGuide();
      keepUnsaved();
      endSession();
    };
    window.addEventListener('pagehide', leave);
    return () => {
      window.removeEventListener('pagehide', leave);
      leave();
    };
  }, [characterId, openedFrom]);
  const surface = staged ? 'desktop' : 'app';
  useEffect(() => noteSurface(surface), [surface]);

  const together = token && isResident && (
    <RoomTogether token={token} characterId={characterId} name={name} />
  );
  return (
    <>
      {/* A title for screen readers; the picture speaks for itself. */}
      <h1>
        <ScreenReaderText>{t("{name}'s room", { name })}</ScreenReaderText>
      </h1>
      <RoomEditor frame={staged?.frame ?? null} together={together} />
    </>
  );
}

/** Returns an id for this opening of the editor, so that the companion can take part in it. */
function useToken(characterId: string): string {
  const [token, setToken] = useState('');
  useEffect(() => {
    const newToken = crypto.randomUUID().replaceAll('-', '');
    setToken(newToken);
    kez.kezlinkEditorSession('open', newToken, characterId);
    let isOpen = true;
    const close = () => {
      if (isOpen) kez.kezlinkEditorSession('close', newToken, characterId);
      isOpen = false;
    };
    window.addEventListener('pagehide', close);
    return () => {
      window.removeEventListener('pagehide', close);
      close();
    };
  }, [characterId]);
  return token;
}
