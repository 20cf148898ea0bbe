import type { Kez } from '#shared/ipc/contract';
import type { KezRoomHost } from '#shared/ipc/roomHost';

declare global {
  interface Window {
    readonly kez: Kez;
    /** Exists only on the page of the desktop's room. */
    readonly kezRoomHost: KezRoomHost;
  }
}
