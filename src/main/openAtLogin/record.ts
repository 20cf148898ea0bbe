import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { z } from 'zod';
import { codeOf } from '#shared/codedError';
import { parseObjectText } from '#shared/json';
import { userDataRoot } from '../profile/scope';
import { atomicWriteSync } from '../storage/durable';

const optionalTrue = z.literal(true).optional().catch(undefined);

const RecordSchema = z.object({
  /** Whether the user wants the program to open at login. */
  open_at_login: z.boolean().catch(false),
  /** Whether the system has our login item, as far as we know. */
  registered: z.boolean().catch(false),
  /** On Windows, the program that the item starts. */
  registered_path: z.string().min(1).optional().catch(undefined),
  /** On a Mac, whether the user still has to allow the item. */
  approval_pending: optionalTrue,
  /** Whether the user has ever chosen. */
  decided: optionalTrue,
  /** The version that an update was about to replace while the window was hidden. */
  replaced_unseen: z.object({ version: z.string(), at: z.number() }).optional().catch(undefined),
});
export type OpenAtLoginRecord = z.infer<typeof RecordSchema>;

const recordFile = () => join(userDataRoot(), 'open-at-login.json');

/** Reads the record. Throws if the file can't be read: the stored choice must not get lost. */
export function readRecord(): OpenAtLoginRecord {
  return RecordSchema.parse(parseObjectText(readText()) ?? {});
}

function readText(): string {
  try {
    return readFileSync(recordFile(), 'utf8');
  } catch (error) {
    if (codeOf(error) === 'ENOENT') return '';
    throw error;
  }
}

export const ownsLoginItem = ({ open_at_login, registered }: OpenAtLoginRecord) =>
  open_at_login || registered;

/** Saves the record, but never resets `decided`. */
export function writeRecord(record: OpenAtLoginRecord): void {
  const decided = record.decided ?? readRecord().decided;
  atomicWriteSync(recordFile(), JSON.stringify({ ...record, decided }));
}
