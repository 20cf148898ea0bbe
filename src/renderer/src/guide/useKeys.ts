import { useEffect, useEffectEvent } from 'react';

/** Keys that are only held with others, or lead elsewhere. */
const SILENT = ['Tab', 'Shift', 'Control', 'Alt', 'Meta', 'CapsLock'];
const CONTROLS = 'input, select, textarea, button, a, [role="button"]';

/** Hears keys anywhere in the window, but those that a control has use for. */
export function useKeys(onKey: (key: string) => void): void {
  const hear = useEffectEvent((event: KeyboardEvent) => {
    const { key, repeat, isComposing, target } = event;
    if (repeat || isComposing || SILENT.includes(key)) return;
    if (target instanceof Element && target.closest(CONTROLS)) return;
    // Else it would also press the button that comes with the next line and takes the focus.
    if (key === 'Enter') event.preventDefault();
    onKey(key);
  });
  useEffect(() => {
    window.addEventListener('keydown', hear);
    return () => window.removeEventListener('keydown', hear);
  }, []);
}
