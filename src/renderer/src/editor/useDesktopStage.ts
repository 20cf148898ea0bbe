import { useCallback, useEffect, useRef, useState } from 'react';
import type { Rect } from '#shared/entrance/rect';
import type { EditorOpenedFrom } from '#shared/rooms/stage';
import { kez } from '../link/kez';

/** Wait, so that the window doesn't move if the editor is closed at once. */
const ENTER_AFTER_MS = 120;

const exit = (reveal: boolean) => kez.kezlinkStage({ action: 'exit', reveal }).catch(() => {});

/** Moves the window over the desktop, to edit the room in its place there. */
export function useDesktopStage(
  desktop: boolean,
  characterId: string,
  openedFrom: EditorOpenedFrom,
) {
  /** `null` in the normal window. On the desktop, `frame` is the display's place in the window. */
  const [staged, setStaged] = useState<{ frame: Rect | null } | null>(null);
  const isOnDesktop = useRef(false);

  useEffect(() => {
    if (!desktop) return;
    let isCancelled = false;
    const enter = async () => {
      const request = { action: 'enter', purpose: 'editor', characterId, openedFrom } as const;
      // If refused, the editor stays in the normal window.
      const answer = await kez.kezlinkStage(request).catch(() => null);
      if (!answer?.ok) return;
      if (isCancelled) return void exit(false);
      isOnDesktop.current = true;
      setStaged({ frame: answer.frame ?? null });
    };
    const timer = setTimeout(enter, ENTER_AFTER_MS);
    // Zooming the page changes the size of its pixels, and so the display's frame.
    const updateFrame = () => isOnDesktop.current && enter();
    addEventListener('resize', updateFrame);
    return () => {
      isCancelled = true;
      clearTimeout(timer);
      removeEventListener('resize', updateFrame);
      if (isOnDesktop.current) void exit(false);
      isOnDesktop.current = false;
    };
  }, [desktop, characterId, openedFrom]);

  /** Leaves the desktop, with the new room on it. */
  const leaveDesktop = useCallback(async () => {
    if (!isOnDesktop.current) return;
    isOnDesktop.current = false;
    await exit(true);
  }, []);
  return { staged, leaveDesktop };
}
