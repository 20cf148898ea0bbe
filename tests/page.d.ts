import type { Kez } from '#shared/ipc/contract';

declare global {
  interface Window {
    readonly kez: Kez;
  }
}
