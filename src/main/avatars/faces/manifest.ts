import type { FacepackManifest } from '#shared/faces/pack';
import { isRecord, parseObjectText } from '#shared/json';

export const MANIFEST_NAME = 'facepack.json';

/** What the text of a "facepack.json" says; undefined for one that no face can be drawn from. */
export function parsePackManifest(text?: string): FacepackManifest | undefined {
  const manifest = parseObjectText(text);
  if (manifest?.format !== 'kez-facepack' || manifest.version !== 1) return undefined;
  if (!isRecord(manifest.expressions) || !Array.isArray(manifest.canvas)) return undefined;
  return manifest as unknown as FacepackManifest;
}
