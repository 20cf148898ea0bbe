import { createHash, randomUUID } from 'node:crypto';
import { mkdir, readFile } from 'node:fs/promises';
import { dirname } from 'node:path';
import { z } from 'zod';
import { paths } from '../profile/paths';
import { atomicWrite } from '../storage/durable';

const DEVICE_SALT = 'kez-usage-ident-salt-r7:';
const ROLLOUT_SALT = 'kez-bucket-r7x:';

const StoredSchema = z.object({ deviceId: z.guid().toLowerCase() });

let deviceId: Promise<string> | undefined;

/** Names this device, across updates and accounts. Only hashes of it may leave the device. */
export function getDeviceId(): Promise<string> {
  deviceId ??= readOrMakeDeviceId(paths.deviceIdPath());
  return deviceId;
}

async function readOrMakeDeviceId(path: string): Promise<string> {
  const made = randomUUID();
  let text = '';
  try {
    text = await readFile(path, 'utf8');
  } catch (error) {
    // A file that is only busy keeps its identifier for the next run.
    if ((error as NodeJS.ErrnoException).code !== 'ENOENT') return made;
  }
  const stored = StoredSchema.safeParse(parseJson(text));
  if (stored.success) return stored.data.deviceId;

  try {
    await mkdir(dirname(path), { recursive: true });
    await atomicWrite(path, JSON.stringify({ deviceId: made }));
  } catch {
    // It holds for this run, and the next one makes another.
  }
  return made;
}

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** The name that analytics knows the device by. */
export const analyticsDeviceId = (rawDeviceId: string): string =>
  saltedHash(DEVICE_SALT, rawDeviceId).toString('hex').slice(0, 32);

/** 0 to 99, for features that reach a part of all devices first. */
export const deviceRolloutBucket = (rawDeviceId: string): number =>
  saltedHash(ROLLOUT_SALT, rawDeviceId).readUInt32BE() % 100;

const saltedHash = (salt: string, rawDeviceId: string) =>
  createHash('sha256')
    .update(salt + rawDeviceId.trim().toLowerCase())
    .digest();
