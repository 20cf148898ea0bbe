import { type RefObject, useEffect, useState } from 'react';
import { kez } from '../../link/kez';

/** Ignore the pointer leaving the buttons for less than this time. */
const LEAVE_MS = 160;

/**
 * Returns whether the pointer is over the overlay. Clicks pass through the window, except on its
 * tools and while it is edited.
 */
export function useOverlayPointer(tools: RefObject<HTMLElement | null>, isEditing: boolean) {
  const [isOver, setOver] = useState(false);
  const [isOnTools, setOnTools] = useState(false);
  /**
   * A tool is pressed. The window follows the pointer with a delay, so the pointer may leave it.
   */
  const [isHeld, setHeld] = useState(false);
  useEffect(() => {
    let leaving: ReturnType<typeof setTimeout>;
    const end = kez.onAvatarOverlayPointer(({ inside, x, y }) => {
      clearTimeout(leaving);
      if (inside) setOver(true);
      else leaving = setTimeout(setOver, LEAVE_MS, false);
      const box = tools.current?.getBoundingClientRect();
      setOnTools(
        inside &&
          box !== undefined &&
          x >= box.left &&
          x <= box.right &&
          y >= box.top &&
          y <= box.bottom,
      );
    });
    return () => {
      clearTimeout(leaving);
      end();
    };
  }, [tools]);
  const takesClicks = isOnTools || isHeld || isEditing;
  useEffect(() => {
    if (takesClicks) void kez.avatarOverlayInteractive(true);
    const leave = takesClicks
      ? undefined
      : setTimeout(() => void kez.avatarOverlayInteractive(false), LEAVE_MS);
    return () => clearTimeout(leave);
  }, [takesClicks]);
  const pointerHandlers = {
    onPointerEnter: () => setOnTools(true),
    onPointerDown: () => setHeld(true),
    onPointerUp: () => setHeld(false),
    onPointerCancel: () => setHeld(false),
  };
  return { isOver: isOver || takesClicks, pointerHandlers };
}
