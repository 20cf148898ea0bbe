import { useCallback, useEffect, useRef, useState } from 'react';
import type { Rect } from '#shared/entrance/rect';
import type { EditorOpenedFrom } from '#shared/rooms/stage';
import { kez } from '../link/kez';

/** Whoever closes the editor at once never sees the window leave its place. */
const ENTER_AFTER_MS = 120;

const exit = (reveal: boolean) => kez.kezlinkStage({ action: 'exit', reveal }).catch(() => {});

/** Lays the window over the desktop, so that the room is edited in its own place there. */
export function useDesktopStage(
  desktop: boolean,
  characterId: string,
  openedFrom: EditorOpenedFrom,
) {
  /** Null in the window; over the desktop, `frame` says where in the window the display lies. */
  const [staged, setStaged] = useState<{ frame: Rect | null } | null>(null);
  const isOut = useRef(false);

  useEffect(() => {
    if (!desktop) return;
    let isGone = false;
    const enter = async () => {
      const request = { action: 'enter', purpose: 'editor', characterId, openedFrom } as const;
      // Refused, the editor stays in the window.
      const answer = await kez.kezlinkStage(request).catch(() => null);
      if (!answer?.ok) return;
      if (isGone) return void exit(false);
      isOut.current = true;
      setStaged({ frame: answer.frame ?? null });
    };
    const timer = setTimeout(enter, ENTER_AFTER_MS);
    // A page that is magnified has larger pixels, and the display lies elsewhere in them.
    const follow = () => isOut.current && enter();
    addEventListener('resize', follow);
    return () => {
      isGone = true;
      clearTimeout(timer);
      removeEventListener('resize', follow);
      if (isOut.current) void exit(false);
      isOut.current = false;
    };
  }, [desktop, characterId, openedFrom]);

  /** Gives the desktop back, with the new room on it. */
  const stepBack = useCallback(async () => {
    if (!isOut.current) return;
    isOut.current = false;
    await exit(true);
  }, []);
  return { staged, stepBack };
}
