import { roomOf, useEditorStore } from '../editorStore';
import { useStageStore } from '../stage/stageStore';

/** The room as it is on screen, without her: she stays while it changes. Null while there is none. */
export function copyRoomPicture(): HTMLCanvasElement | null {
  const layers = document.querySelectorAll<HTMLCanvasElement>('[data-room-scene] > canvas');
  const { viewport } = useStageStore.getState();
  const room = roomOf(useEditorStore.getState());
  const density = Math.min(2, devicePixelRatio);
  const copy = document.createElement('canvas');
  copy.width = Math.round(viewport.width * density);
  copy.height = Math.round(viewport.height * density);
  const ctx = copy.getContext('2d');
  if (!ctx || !room || copy.width === 0 || copy.height === 0) return null;
  for (const layer of layers) {
    const { visibility, mixBlendMode, filter } = getComputedStyle(layer);
    if (visibility === 'hidden' || layer.width === 0) continue;
    ctx.globalCompositeOperation = mixBlendMode === 'screen' ? 'screen' : 'source-over';
    ctx.filter = filter;
    ctx.drawImage(layer, 0, 0, copy.width, copy.height);
  }
  const { x, y, height } = room.manifest.avatar;
  const scale = viewport.scale * density;
  ctx.clearRect(
    (x - 0.45 * height) * scale,
    (y - 1.05 * height) * scale,
    0.9 * height * scale,
    1.1 * height * scale,
  );
  return copy;
}
