import { useEffect, useEffectEvent } from 'react';

/** Modifiers and Tab, which don't continue. */
const IGNORED_KEYS = ['Tab', 'Shift', 'Control', 'Alt', 'Meta', 'CapsLock'];
const CONTROLS = 'input, select, textarea, button, a, [role="button"]';

/** Calls back for keys pressed anywhere in the window, except on a control. */
export function useKeys(onKey: (key: string) => void): void {
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const { key, repeat, isComposing, target } = event;
    if (repeat || isComposing || IGNORED_KEYS.includes(key)) return;
    if (target instanceof Element && target.closest(CONTROLS)) return;
    // Otherwise Enter also presses the next line's button once that takes the focus.
    if (key === 'Enter') event.preventDefault();
    onKey(key);
  });
  useEffect(() => {
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  }, []);
}
