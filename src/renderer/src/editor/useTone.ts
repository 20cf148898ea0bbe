import { type CSSProperties, useState } from 'react';
import { type RoomOverlay, roomOverlay } from '#shared/rooms/drawing/overlay';
import { roomTimeMix } from '#shared/rooms/time';
import { useRoom } from './editorStore';

/** Returns the colours for controls over the room, which follow its time of day. */
export function useTone() {
  const { manifest, state } = useRoom();
  const [reported, onOverlay] = useState<RoomOverlay | null>(null);
  const { color, ink, light } = reported ?? roomOverlay(manifest, roomTimeMix(state, new Date()));
  const tone = { '--paper': color, '--ink': ink, colorScheme: light ? 'light' : 'dark' };
  return { tone: tone as CSSProperties, onOverlay };
}
