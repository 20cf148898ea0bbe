import { type RefObject, useEffect, useEffectEvent, useState } from 'react';

interface OpenDialog {
  readonly element: HTMLElement;
  readonly z: number;
  /** The elements that had the focus before this dialog and before those it was opened from. */
  readonly focusPath: readonly Element[];
}

const open = new Set<OpenDialog>();

const foremost = () =>
  [...open].reduce<OpenDialog | undefined>((top, d) => (top && top.z > d.z ? top : d), undefined);

function currentFocusPath(): Element[] {
  const focused = document.activeElement;
  if (!focused) return [];
  const outerDialog = [...open].find(({ element }) => element.contains(focused));
  return [focused, ...(outerDialog?.focusPath ?? [])];
}

/** Makes everything behind the foremost dialog inert. */
function guardPage() {
  const front = foremost();
  for (const element of document.body.children) {
    if (element instanceof HTMLElement && !element.matches('[data-above-dialogs]')) {
      element.inert = front !== undefined && element !== front.element;
    }
  }
}

/**
 * Makes a child of the page's body modal while it is mounted. It takes the focus, returns it at the
 * end, and handles Escape wherever the key is pressed.
 */
export function useModality(ref: RefObject<HTMLElement | null>, z: number, onEscape?: () => void) {
  // Read it while rendering: a field in the dialog may take the focus before effects run.
  const [focusPath] = useState(currentFocusPath);

  useEffect(() => {
    const element = ref.current;
    if (!element) return;
    const dialog = { element, z, focusPath };
    open.add(dialog);
    guardPage();
    if (!element.contains(document.activeElement)) {
      element.querySelector<HTMLElement>('[role="dialog"]')?.focus();
    }
    return () => {
      open.delete(dialog);
      guardPage();
      const caller = focusPath.find(({ isConnected }) => isConnected);
      if (caller instanceof HTMLElement) caller.focus({ preventScroll: true });
    };
  }, [ref, z, focusPath]);

  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    // Escape may belong to an input method.
    if (event.key !== 'Escape' || event.isComposing) return;
    if (!onEscape || foremost()?.element !== ref.current) return;
    // Escape first closes a list or menu that is open over the dialog.
    if ((event.target as Element).closest?.('option, [data-floating]')) return;
    event.stopPropagation();
    onEscape();
  });

  useEffect(() => {
    window.addEventListener('keydown', onKeyDown, true);
    return () => window.removeEventListener('keydown', onKeyDown, true);
  }, []);
}
