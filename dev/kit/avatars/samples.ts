import type { AvatarManifest, AvatarModelFile } from '../../../src/shared/faces/storedAvatar';
import type { Kez } from '../../../src/shared/ipc/contract';

export type Sample = 'live2d' | 'rig';

interface Stored {
  manifest: AvatarManifest;
  files: AvatarModelFile[];
}

const stored: Partial<Record<string, Promise<Stored>>> = {};
const manifestListeners = new Set<Parameters<Kez['onAvatarManifest']>[0]>();
const cursorListeners = new Set<Parameters<Kez['onAvatarOverlayCursor']>[0]>();

const sampleOf = (id: string): Promise<Stored> => {
  stored[id] ??= fetchSample(id);
  return stored[id];
};

async function fetchSample(id: string): Promise<Stored> {
  const response = await fetch(`/avatars/${id}`);
  const { manifest, files } = (await response.json()) as {
    manifest: AvatarManifest;
    files: [string, string][];
  };
  return {
    manifest,
    files: files.map(([path, base64]) => ({
      path,
      bytes: Uint8Array.from(atob(base64), (char) => char.charCodeAt(0)),
    })),
  };
}

function listen<T>(listeners: Set<T>) {
  return (listener: T) => {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  };
}

/** A stand-in for the main process, with the methods that avatars need. */
const kez: Partial<Kez> = {
  avatarGet: async (id) => (await sampleOf(id)).manifest,
  avatarModelFiles: async (id) => (await sampleOf(id)).files,
  onAvatarManifest: listen(manifestListeners),
  onAvatarOverlayCursor: listen(cursorListeners),
  kezlinkAnimaShown: () => {},
};
Object.assign(window, { kez });

export function moveCursor(point: { x: number; y: number }): void {
  for (const listener of cursorListeners) listener(point);
}

export async function wear(id: Sample, accessory: string, on: boolean): Promise<void> {
  const sample = await sampleOf(id);
  const { accessories, ...rest } = sample.manifest;
  sample.manifest = { ...rest, ...(on && { accessories: { ...accessories, [accessory]: true } }) };
  for (const listener of manifestListeners)
    listener({ characterId: id, manifest: sample.manifest });
}
