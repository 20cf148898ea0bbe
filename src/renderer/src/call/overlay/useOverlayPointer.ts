import { type RefObject, useEffect, useState } from 'react';
import { kez } from '../../link/kez';

/** Whoever slips off the buttons for a moment goes on with them. */
const LEAVE_MS = 160;

/**
 * Whether the pointer is over the window, whose clicks go to what lies below. Only over the tools,
 * or while it is edited, are they ours.
 */
export function useOverlayPointer(tools: RefObject<HTMLElement | null>, isEditing: boolean) {
  const [isOver, setOver] = useState(false);
  const [isOnTools, setOnTools] = useState(false);
  useEffect(
    () =>
      kez.onAvatarOverlayPointer(({ inside, x, y }) => {
        setOver(inside);
        const box = tools.current?.getBoundingClientRect();
        setOnTools(
          inside &&
            box !== undefined &&
            x >= box.left &&
            x <= box.right &&
            y >= box.top &&
            y <= box.bottom,
        );
      }),
    [tools],
  );
  const isOurs = isOnTools || isEditing;
  useEffect(() => {
    if (isOurs) void kez.avatarOverlayInteractive(true);
    const leave = isOurs
      ? undefined
      : setTimeout(() => void kez.avatarOverlayInteractive(false), LEAVE_MS);
    return () => clearTimeout(leave);
  }, [isOurs]);
  return { isOver: isOver || isOurs, onPointerEnter: () => setOnTools(true) };
}
