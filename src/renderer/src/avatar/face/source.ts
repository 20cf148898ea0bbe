import { lookup } from 'mrmime';
import type { FacepackManifest } from '#shared/faces/pack';
import { isSafePackPath } from '#shared/faces/packPath';
import { kez } from '../../link/kez';

/** Where the pictures of a face come from. */
export interface FacepackSource {
  key: string;
  manifest(): Promise<FacepackManifest | null>;
  file(path: string): Promise<Blob | null>;
}

/** A pack that the main process keeps. */
export const ipcPackSource = (id: string): FacepackSource => ({
  key: `ipc:${id}`,
  manifest: () => kez.facepackManifest(id),
  async file(path) {
    const bytes = isSafePackPath(path) ? await kez.facepackFile(id, path) : null;
    return bytes ? new Blob([new Uint8Array(bytes)], { type: lookup(path) ?? '' }) : null;
  },
});
