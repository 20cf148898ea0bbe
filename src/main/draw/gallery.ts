import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { app } from 'electron';

const PNG = 'data:image/png;base64,';

/** "20270101-143005" */
function stampOf(date: Date): string {
  const two = (n: number) => `${n}`.padStart(2, '0');
  const day = `${date.getFullYear()}${two(date.getMonth() + 1)}${two(date.getDate())}`;
  return `${day}-${two(date.getHours())}${two(date.getMinutes())}${two(date.getSeconds())}`;
}

function folder(): string {
  try {
    return app.getPath('downloads');
  } catch {
    return app.getPath('desktop');
  }
}

/** Saves the picture of a whole game where downloads go, and answers with its path. */
export async function saveGalleryPicture(name: string, url: string): Promise<string> {
  const data = url.startsWith(PNG) ? url.slice(PNG.length) : '';
  if (!data) throw new Error('expected a PNG data URL');
  const whose = name.replace(/[^a-z0-9]+/gi, '-').replace(/^-|-$/g, '') || 'kez';
  const path = join(folder(), `draw-${whose}-${stampOf(new Date())}.png`);
  await writeFile(path, Buffer.from(data, 'base64'));
  return path;
}
