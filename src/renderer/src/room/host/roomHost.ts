import type { KezRoomHost } from '#shared/ipc/roomHost';

declare global {
  interface Window {
    /** Available only in the room's page on the desktop. */
    readonly kezRoomHost: KezRoomHost;
  }
}

/** The connection to the process that shows the room on the desktop. */
export const roomHost = window.kezRoomHost;
