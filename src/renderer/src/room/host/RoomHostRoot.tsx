import { useEffect, useState } from 'react';
import type { KezRoomHost } from '#shared/ipc/roomHost';
import type { HostRoom } from '#shared/rooms/pack';

declare global {
  interface Window {
    /** The room's page on the desktop has it; no other does. */
    readonly kezRoomHost?: KezRoomHost;
  }
}

const host = window.kezRoomHost;

/** The page behind the icons of the desktop. */
export function Root() {
  const [room, setRoom] = useState<HostRoom | null>(null);

  useEffect(() => {
    const stop = host?.onRoom(setRoom);
    host?.ready();
    return stop;
  }, []);
  useEffect(() => {
    if (room) host?.firstFrame();
  }, [room]);

  if (!room) return null;
  const background = room.pack?.manifest.overlay?.day ?? '#25304f';
  return (
    <main style={{ position: 'fixed', inset: 0, background }}>
      {room.portrait && (
        <img
          src={room.portrait}
          alt={room.name}
          style={{ position: 'absolute', bottom: 0, left: '50%', height: '70%', translate: '-50%' }}
        />
      )}
    </main>
  );
}
