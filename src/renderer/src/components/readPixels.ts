/**
 * Returns a picture's pixels, scaled to `size` by `size`, as successive red, green, blue and alpha.
 */
export async function readPixels(src: string, size: number): Promise<number[]> {
  const image = new Image();
  image.crossOrigin = 'anonymous';
  image.src = src;
  await image.decode();
  return drawn(size, (pen) => pen.drawImage(image, 0, 0, size, size));
}

/** Converts a CSS colour to red, green, blue and alpha. */
export const readColor = (color: string): number[] =>
  drawn(1, (pen) => {
    pen.fillStyle = color;
    pen.fillRect(0, 0, 1, 1);
  });

function drawn(size: number, draw: (pen: OffscreenCanvasRenderingContext2D) => void): number[] {
  const pen = new OffscreenCanvas(size, size).getContext('2d');
  if (!pen) throw new Error('nothing can be drawn here');
  draw(pen);
  return [...pen.getImageData(0, 0, size, size).data];
}
