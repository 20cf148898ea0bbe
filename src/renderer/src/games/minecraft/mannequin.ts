/** The filled areas of a skin by colour, each as x, y, width and height. */
const PARTS: Record<string, readonly [number, number, number, number][]> = {
  '#a8a8b4': [[0, 0, 32, 16]],
  '#6c7f9c': [[16, 16, 24, 16]],
  '#5a5a66': [
    [0, 16, 16, 16],
    [40, 16, 16, 16],
    [16, 48, 16, 16],
    [32, 48, 16, 16],
  ],
  '#2c2c34': [
    [9, 12, 2, 1],
    [13, 12, 2, 1],
  ],
};

/** Returns a neutral skin, for companions whose own can't be loaded. */
export function mannequin(): HTMLCanvasElement {
  const skin = document.createElement('canvas');
  skin.width = 64;
  skin.height = 64;
  const pen = skin.getContext('2d');
  for (const [colour, parts] of Object.entries(PARTS)) {
    if (pen) pen.fillStyle = colour;
    for (const part of parts) pen?.fillRect(...part);
  }
  return skin;
}
