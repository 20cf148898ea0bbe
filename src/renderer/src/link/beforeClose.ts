declare global {
  interface Window {
    /** The main process calls this before the window closes, and waits a moment for it. */
    beforeClose?: () => Promise<void>;
  }
}

const finishers = new Set<() => Promise<unknown>>();

/** Runs `finish` before the window closes. Returns a function that cancels this. */
export function beforeClose(finish: () => Promise<unknown>): () => void {
  finishers.add(finish);
  return () => void finishers.delete(finish);
}

window.beforeClose = async () => {
  // Some fields save their text when they lose the focus.
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
  await Promise.allSettled([...finishers].map((finish) => finish()));
};
