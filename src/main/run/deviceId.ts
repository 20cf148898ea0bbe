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

/** Names this device, across updates and accounts. Only hashes of it may leave the device. */
export function getDeviceId(): Promise<string> {
  deviceId ??= readOrMakeDeviceId();
  return deviceId;
}

async function readOrMakeDeviceId(): Promise<string> {
  const made = randomUUID();
  // Where it can't be read or kept, it holds for this run: a file that is only busy keeps its own.
  const kept = await device
    .change(({ deviceId = made }) => ({ deviceId }))
    .catch(() => ({ deviceId: made }));
  return kept.deviceId ?? made;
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
