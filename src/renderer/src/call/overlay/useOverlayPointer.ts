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
  /** A tool is pressed. The window that it moves follows the pointer, and may be late. */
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
  const isOurs = isOnTools || isHeld || isEditing;
  useEffect(() => {
    if (isOurs) void kez.avatarOverlayInteractive(true);
    const leave = isOurs
      ? undefined
      : setTimeout(() => void kez.avatarOverlayInteractive(false), LEAVE_MS);
    return () => clearTimeout(leave);
  }, [isOurs]);
  const hands = {
    onPointerEnter: () => setOnTools(true),
    onPointerDown: () => setHeld(true),
    onPointerUp: () => setHeld(false),
    onPointerCancel: () => setHeld(false),
  };
  return { isOver: isOver || isOurs, hands };
}
