import type { Doorway } from './doorway';

/** Prepares the page's own world before its scripts run. Can't use anything from outside. */
export function preparePage(doorway: Doorway): void {
  const freeze = (value: unknown): unknown => {
    if ((typeof value === 'object' && value !== null) || typeof value === 'function') {
      if (!ArrayBuffer.isView(value)) Object.freeze(value);
      Object.values(value).forEach(freeze);
    }
    return value;
  };

  doorway.offer('expose', (name: string, api: unknown) => {
    if (name in window) {
      throw new Error('Cannot bind an API on top of an existing property on the window object');
    }
    Object.defineProperty(window, name, { value: freeze(api), enumerable: true });
  });

  let visibility: DocumentVisibilityState = 'visible';
  doorway.offer('showPage', (state: DocumentVisibilityState) => {
    if (state === visibility) return;
    visibility = state;
    document.dispatchEvent(new Event('visibilitychange', { bubbles: true }));
  });
  const define = (name: string, get: () => unknown) =>
    Object.defineProperty(document, name, { get, configurable: true });
  define('visibilityState', () => visibility);
  define('hidden', () => visibility === 'hidden');
}
