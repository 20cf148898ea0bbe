import { mkdir, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { isRecord } from '#shared/json';
import { testPack } from '#shared/rooms/testRoom';

/** Returns every picture that the manifest names, at any depth. */
const picturesIn = (value: unknown): string[] => {
  if (typeof value === 'string') return value.endsWith('.webp') ? [value] : [];
  return isRecord(value) || Array.isArray(value) ? Object.values(value).flatMap(picturesIn) : [];
};

/** Writes the small test pack into a folder of packs. Its pictures are only placeholders. */
export async function writeTestPack(packsDir: string, change: object = {}): Promise<string> {
  const pack = { ...testPack(), ...change };
  const folder = join(packsDir, 'cozy');
  for (const picture of picturesIn(pack)) {
    await mkdir(dirname(join(folder, picture)), { recursive: true });
    await writeFile(join(folder, picture), picture);
  }
  await writeFile(join(folder, 'manifest.json'), JSON.stringify(pack));
  return folder;
}
