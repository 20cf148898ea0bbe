import { type RefObject, useEffect, useEffectEvent, useState } from 'react';

interface OpenDialog {
  readonly element: HTMLElement;
  readonly z: number;
  /** What had the focus before, and before the dialog that this one was opened from. */
  readonly callers: readonly Element[];
}

const open = new Set<OpenDialog>();

const foremost = () =>
  [...open].reduce<OpenDialog | undefined>((top, d) => (top && top.z > d.z ? top : d), undefined);

function callersNow(): Element[] {
  const at = document.activeElement;
  if (!at) return [];
  const around = [...open].find(({ element }) => element.contains(at));
  return [at, ...(around?.callers ?? [])];
}

/** Whatever lies behind the foremost dialog can't be clicked, focused or read aloud. */
function guardPage() {
  const front = foremost();
  for (const element of document.body.children) {
    if (element instanceof HTMLElement && !element.matches('[data-above-dialogs]')) {
      element.inert = front !== undefined && element !== front.element;
    }
  }
}

/**
 * Makes a child of the page's body modal while it is mounted: it takes the focus and gives it back
 * to where it was, and hears Escape wherever the key is pressed.
 */
export function useModality(ref: RefObject<HTMLElement | null>, z: number, onEscape?: () => void) {
  // Asked while rendering: a field inside the dialog may take the focus before any effect runs.
  const [callers] = useState(callersNow);

  useEffect(() => {
    const element = ref.current;
    if (!element) return;
    const dialog = { element, z, callers };
    open.add(dialog);
    guardPage();
    if (!element.contains(document.activeElement)) {
      element.querySelector<HTMLElement>('[role="dialog"]')?.focus();
    }
    return () => {
      open.delete(dialog);
      guardPage();
      const caller = callers.find(({ isConnected }) => isConnected);
      if (caller instanceof HTMLElement) caller.focus({ preventScroll: true });
    };
  }, [ref, z, callers]);

  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    // An input method has the key first.
    if (event.key !== 'Escape' || event.isComposing) return;
    if (!onEscape || foremost()?.element !== ref.current) return;
    // A list or menu that is open over the dialog closes first.
    if ((event.target as Element).closest?.('option, [data-floating]')) return;
    event.stopPropagation();
    onEscape();
  });

  useEffect(() => {
    window.addEventListener('keydown', onKeyDown, true);
    return () => window.removeEventListener('keydown', onKeyDown, true);
  }, []);
}
