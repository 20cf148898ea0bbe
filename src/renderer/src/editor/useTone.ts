import { type CSSProperties, useState } from 'react';
import { type RoomOverlay, roomOverlay } from '#shared/rooms/drawing/overlay';
import { roomTimeMix } from '#shared/rooms/time';
import { useRoom } from './editorStore';

/** Paper and ink for whatever lies on the room: they follow it through the day. */
export function useTone() {
  const { manifest, state } = useRoom();
  const [told, onOverlay] = useState<RoomOverlay | null>(null);
  const { color, ink, light } = told ?? roomOverlay(manifest, roomTimeMix(state, new Date()));
  const tone = { '--paper': color, '--ink': ink, colorScheme: light ? 'light' : 'dark' };
  return { tone: tone as CSSProperties, onOverlay };
}
