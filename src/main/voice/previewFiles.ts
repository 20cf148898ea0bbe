import { mkdir, readFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { downloadCapped } from '../hosted/transfers';
import { paths } from '../profile/paths';
import { loggerFor } from '../service/log';
import { atomicWrite } from '../storage/durable';
import { printOf } from './services';

const log = loggerFor('kez/voice');

const MAX_BYTES = 5 * 1024 * 1024;

/** Returns the cache file for a text and its voice. All profiles share the cache. */
export const previewCacheKey = (voiceId: string, text: string): string =>
  `${voiceId.replace(/[^\w-]/g, '_')}-${printOf(`${voiceId}\n${text}`)}.mp3`;

const pathOf = (name: string) => join(paths.userData(), 'voice-preview-cache', name);

/** Returns a stored clip. Ignores web pages, which earlier versions stored behind a login page. */
export async function readCachedPreview(name: string): Promise<Uint8Array | null> {
  const clip = await readFile(pathOf(name)).catch(() => null);
  return clip?.toString('latin1', 0, 1) === '<' ? null : clip;
}

export async function writeCachedPreview(name: string, bytes: Uint8Array): Promise<void> {
  try {
    await mkdir(dirname(pathOf(name)), { recursive: true });
    await atomicWrite(pathOf(name), bytes);
  } catch (error) {
    log.warn(`preview cache write failed: ${(error as Error).message}`);
  }
}

/** Downloads a clip. Refuses redirects, because only this address was checked. */
export const fetchPreview = (url: string): Promise<Uint8Array> =>
  downloadCapped(url, MAX_BYTES, {
    request: (address, init) => fetch(address, { ...init, redirect: 'manual' }),
  });
