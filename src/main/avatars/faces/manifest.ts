import type { FacepackManifest } from '#shared/faces/pack';
import { isRecord, parseObjectText } from '#shared/json';

export const MANIFEST_NAME = 'facepack.json';

/** Parses a "facepack.json". Returns `undefined` if no face can be drawn from it. */
export function parsePackManifest(text?: string): FacepackManifest | undefined {
  const manifest = parseObjectText(text);
  if (manifest?.format !== 'kez-facepack' || manifest.version !== 1) return undefined;
  if (!isRecord(manifest.expressions) || !Array.isArray(manifest.canvas)) return undefined;
  return manifest as unknown as FacepackManifest;
}
