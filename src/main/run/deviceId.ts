import { createHash, randomUUID } from 'node:crypto';
import { z } from 'zod';
import { paths } from '../profile/paths';
import { record } from '../storage/record';

const DEVICE_SALT = 'kez-usage-ident-salt-r7:';
const ROLLOUT_SALT = 'kez-bucket-r7x:';

const device = record(
  paths.deviceIdPath,
  z.object({ deviceId: z.guid().toLowerCase().optional().catch(undefined) }),
);

let deviceId: Promise<string> | undefined;

/**
 * Returns this device's id, which stays the same across updates and accounts. Only hashes of it may
 * leave the device.
 */
export function getDeviceId(): Promise<string> {
  deviceId ??= readOrMakeDeviceId();
  return deviceId;
}

async function readOrMakeDeviceId(): Promise<string> {
  const newId = randomUUID();
  // If the file can't be used, keep the new id for this run only.
  const stored = await device
    .change(({ deviceId = newId }) => ({ deviceId }))
    .catch(() => ({ deviceId: newId }));
  return stored.deviceId ?? newId;
}

/** The hashed id that analytics use. */
export const analyticsDeviceId = (rawDeviceId: string): string =>
  saltedHash(DEVICE_SALT, rawDeviceId).toString('hex').slice(0, 32);

/** Returns 0 to 99, for features that are first released to a share of all devices. */
export const deviceRolloutBucket = (rawDeviceId: string): number =>
  saltedHash(ROLLOUT_SALT, rawDeviceId).readUInt32BE() % 100;

const saltedHash = (salt: string, rawDeviceId: string) =>
  createHash('sha256')
    .update(salt + rawDeviceId.trim().toLowerCase())
    .digest();
