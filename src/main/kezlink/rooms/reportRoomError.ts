import { codeOf } from '#shared/codedError';
import { capture } from '../../telemetry/analytics';

const QUIET_MS = 10 * 60_000;

const CLASSES: Readonly<Record<string, string>> = {
  KEZLINK_BAD_ID: 'bad_id',
  KEZLINK_PACK_MISSING: 'pack_missing',
  ACCOUNT_SWITCHING: 'account_switching',
  EACCES: 'permission',
  EPERM: 'permission',
  ENOSPC: 'disk_full',
  EDQUOT: 'disk_full',
  EBUSY: 'busy',
  EAGAIN: 'busy',
  ETIMEDOUT: 'busy',
  ENOENT: 'not_found',
  ENOTDIR: 'not_found',
  EROFS: 'read_only',
  KEZLINK_BAD_STATE: 'invalid',
};

const reportedAt = new Map<string, number>();

/**
 * Reports to analytics why a room couldn't be read or written. Repeats a reason after ten minutes
 * at the earliest.
 */
export function reportRoomError(op: 'read' | 'write', error: unknown): void {
  const error_class = CLASSES[codeOf(error) ?? ''] ?? 'other';
  const key = `${op}:${error_class}`;
  const now = performance.now();
  if (now - (reportedAt.get(key) ?? Number.NEGATIVE_INFINITY) < QUIET_MS) return;
  reportedAt.set(key, now);
  capture('kezlink_room_error', { op, error_class });
}
