import { createHash, randomUUID } from 'node:crypto';
import { mkdir } from 'node:fs/promises';
import { dirname } from 'node:path';
import { z } from 'zod';
import { paths } from '../profile/paths';
import { atomicWrite } from '../storage/durable';
import { readObject } from '../storage/files';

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
  try {
    const { data } = StoredSchema.safeParse(await readObject(path));
    if (data) return data.deviceId;
  } catch {
    // A file that is only busy keeps its identifier for the next run.
    return made;
  }

  try {
    await mkdir(dirname(path), { recursive: true });
    await atomicWrite(path, JSON.stringify({ deviceId: made }));
  } catch {
    // It holds for this run, and the next one makes another.
  }
  return made;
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
