import { readFile, stat } from 'node:fs/promises';
import type { AvatarMethod } from '#shared/entrance/avatarCalls';
import { isRecord } from '#shared/json';
import { SHA256 } from '../../service/sha256';
import type { FromHost, ToHost } from '../pipe';

const TIMEOUT_MS = 20_000;
const FILE_MAX_BYTES = 16 * 1024 * 1024;
const MODEL_MAX_BYTES = 256 * 1024 * 1024;

type Call = Extract<FromHost, { type: 'call' }>;
type Result = Extract<ToHost, { type: 'call-result' }>;

/**
 * Asks the main process for what the page needs to draw the companion. It answers with paths of
 * files, and the page gets their contents.
 */
export class AvatarRelay {
  private lastId = 0;
  private readonly waiting = new Map<number, (result: Result) => void>();

  constructor(private readonly send: (call: Call) => void) {}

  async call(method: AvatarMethod, args: string[]): Promise<unknown> {
    const value = await this.ask(method, args);
    const read = READERS[method];
    return read ? read(value) : (value ?? null);
  }

  private ask(method: AvatarMethod, args: string[]): Promise<unknown> {
    const id = ++this.lastId;
    return new Promise((resolve, reject) => {
      const timer = setTimeout(() => {
        this.waiting.delete(id);
        reject(new Error('timed out'));
      }, TIMEOUT_MS);
      this.waiting.set(id, ({ ok, value, error }) => {
        clearTimeout(timer);
        if (ok) resolve(value);
        else reject(new Error(error || 'call failed'));
      });
      this.send({ type: 'call', id, method, args });
    });
  }

  onResult(result: Result): void {
    this.waiting.get(result.id)?.(result);
    this.waiting.delete(result.id);
  }
}

/** Replaces paths in the answers with the contents of the files. */
const READERS: Partial<Record<AvatarMethod, (value: unknown) => Promise<unknown>>> = {
  facepackFile: async (value) => (isRecord(value) ? readUpTo(FILE_MAX_BYTES, value.file) : null),
  animaCutout: async (value) => {
    if (!isRecord(value) || !SHA256.test(String(value.sha256))) return null;
    const png = await readUpTo(FILE_MAX_BYTES, value.file);
    return png && { sha256: value.sha256, png };
  },
  avatarModelFiles: async (value) => {
    const named = (Array.isArray(value) ? value : []).filter(
      (it) => typeof it?.path === 'string' && typeof it.file === 'string',
    );
    const sizes = await Promise.all(named.map(({ file }) => sizeOf(file)));
    if (sizes.reduce((sum, size) => sum + size, 0) > MODEL_MAX_BYTES) return [];
    const files = await Promise.all(
      named.map(async ({ path, file }) => ({ path, bytes: await readUpTo(MODEL_MAX_BYTES, file) })),
    );
    return files.filter(({ bytes }) => bytes !== null);
  },
};

const sizeOf = async (file: string) => (await stat(file).catch(() => null))?.size ?? 0;

async function readUpTo(max: number, file: unknown): Promise<Uint8Array | null> {
  if (typeof file !== 'string' || (await sizeOf(file)) > max) return null;
  return readFile(file).catch(() => null);
}
