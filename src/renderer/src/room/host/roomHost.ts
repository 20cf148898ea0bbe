import type { KezRoomHost } from '#shared/ipc/roomHost';

declare global {
  interface Window {
    /** The room's page on the desktop has it; no other does. */
    readonly kezRoomHost: KezRoomHost;
  }
}

/** The road to the process that shows the room on the desktop. */
export const roomHost = window.kezRoomHost;
