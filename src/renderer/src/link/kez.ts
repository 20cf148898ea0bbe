import type { Kez } from '#shared/ipc/contract';

declare global {
  interface Window {
    readonly kez: Kez;
  }
}

/** The road to the main process. */
export const kez = window.kez;
