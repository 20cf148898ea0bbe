import type { Kez } from '#shared/ipc/contract';

declare global {
  interface Window {
    readonly kez: Kez;
  }
}

/** The connection to the main process. */
export const kez = window.kez;
