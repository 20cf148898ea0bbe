/**
 * Copies the room's picture behind the companion, without its lighting; `null` if there is none.
 */
export function copyRoomPicture(): HTMLCanvasElement | null {
  const layers = document.querySelectorAll<HTMLCanvasElement>(
    '[data-room-scene] > [data-layer]:not([data-unused])',
  );
  const copy = document.createElement('canvas');
  copy.width = layers[0]?.width ?? 0;
  copy.height = layers[0]?.height ?? 0;
  const ctx = copy.getContext('2d');
  if (!ctx || copy.width === 0 || copy.height === 0) return null;
  for (const layer of layers) {
    if (layer.width > 0) ctx.drawImage(layer, 0, 0, copy.width, copy.height);
  }
  return copy;
}
