import type { Kez } from '#shared/ipc/contract';
import type { KezRoomHost } from '#shared/ipc/roomHost';

declare global {
  interface Window {
    readonly kez: Kez;
    /** Only the room's page on the desktop has it. */
    readonly kezRoomHost: KezRoomHost;
  }
}
