import { readdir } from 'node:fs/promises';
import { join, resolve } from 'node:path';
import { app } from 'electron';
import type { FacepackInfo, FacepackManifest } from '#shared/faces/pack';
import { readIfThere } from '../../storage/files';
import { MANIFEST_NAME, parsePackManifest } from './manifest';

/** The folder with the face packs of a development run. */
function developerPacksDir(): string | null {
  const named = process.env.KEZ_FACEPACK_DIR?.trim();
  return !app.isPackaged && named ? resolve(named) : null;
}

/** Whether replies may name the expression to show. Only development runs with face packs do so. */
export const facesEnabled = (): boolean => developerPacksDir() !== null;

const PACK_ID_RE = /^[a-z0-9][\w-]{0,40}$/i;

export function developerPackDir(id: string): string | null {
  const folder = developerPacksDir();
  return folder && PACK_ID_RE.test(id) ? join(folder, id) : null;
}

interface DeveloperPack {
  id: string;
  manifest: FacepackManifest;
}

async function developerPacks(): Promise<DeveloperPack[]> {
  const folder = developerPacksDir();
  const ids = folder ? await readdir(folder).catch(() => []) : [];
  const packs = ids.sort().map(async (id) => {
    const manifest = await readManifestIn(developerPackDir(id));
    return manifest ? [{ id, manifest }] : [];
  });
  return (await Promise.all(packs)).flat();
}

export async function readManifestIn(folder: string | null): Promise<FacepackManifest | undefined> {
  const text = folder && (await readIfThere(join(folder, MANIFEST_NAME)).catch(() => undefined));
  return text ? parsePackManifest(text) : undefined;
}

/** Returns the pack with this id, or whose character has this name. */
export async function developerPackNamed(name: string): Promise<DeveloperPack | undefined> {
  const wanted = name.trim().toLowerCase();
  return (await developerPacks()).find(
    ({ id, manifest }) =>
      id.toLowerCase() === wanted || String(manifest.character).toLowerCase() === wanted,
  );
}

export async function facepackInfo(): Promise<FacepackInfo> {
  const packs = (await developerPacks()).map(({ id, manifest }) => {
    const { character, bytes = 0, attribution = [] } = manifest;
    return { id, character, bytes, attribution };
  });
  return { enabled: facesEnabled(), packs, baseUrl: servedPacksUrl() };
}

/** Returns the address of packs on a server, for the preview. */
function servedPacksUrl(): string | null {
  const named = process.env.KEZ_FACEPACK_URL?.trim() ?? '';
  if (app.isPackaged || !URL.canParse(named)) return null;
  const { protocol, href } = new URL(named);
  return /^https?:$/.test(protocol) ? href.replace(/\/*$/, '/') : null;
}
