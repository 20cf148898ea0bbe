import { lookup } from 'mrmime';
import type { FacepackManifest } from '#shared/faces/pack';
import { isSafePackPath } from '#shared/faces/packPath';
import { kez } from '../../link/kez';

/** The source of a face pack's pictures. */
export interface FacepackSource {
  key: string;
  manifest(): Promise<FacepackManifest | null>;
  file(path: string): Promise<Blob | null>;
}

/** A face pack that the main process has stored. */
export const ipcPackSource = (id: string): FacepackSource => ({
  key: `ipc:${id}`,
  manifest: () => kez.facepackManifest(id),
  async file(path) {
    const bytes = isSafePackPath(path) ? await kez.facepackFile(id, path) : null;
    return bytes ? new Blob([new Uint8Array(bytes)], { type: lookup(path) ?? '' }) : null;
  },
});
