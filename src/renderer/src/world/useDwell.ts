import { useEffect, useRef } from 'react';

const DWELL_MS = 350;

/** Calls `onStay` when the pointer or the focus stays on an element. */
export function useDwell(onStay: () => void) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const cancel = () => {
    clearTimeout(timer.current);
    timer.current = undefined;
  };
  const start = () => {
    timer.current ??= setTimeout(() => {
      timer.current = undefined;
      onStay();
    }, DWELL_MS);
  };
  useEffect(() => () => clearTimeout(timer.current), []);
  return { onPointerEnter: start, onFocus: start, onPointerLeave: cancel, onBlur: cancel };
}
