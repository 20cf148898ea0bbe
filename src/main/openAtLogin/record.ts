import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { z } from 'zod';
import { codeOf } from '#shared/codedError';
import { parseObjectText } from '#shared/json';
import { userDataRoot } from '../profile/scope';
import { atomicWriteSync } from '../storage/durable';

const yes = z.literal(true).optional().catch(undefined);

const RecordSchema = z.object({
  /** The user wants the program opened at login. */
  open_at_login: z.boolean().catch(false),
  /** The system has a login item of ours, as far as we know. */
  registered: z.boolean().catch(false),
  /** Windows: the program that the item starts. */
  registered_path: z.string().min(1).optional().catch(undefined),
  /** A Mac's user still has to allow the item. */
  approval_pending: yes,
  /** The user has chosen once. */
  decided: yes,
  /** The version that was to be replaced while nobody saw the program. */
  replaced_unseen: z.object({ version: z.string(), at: z.number() }).optional().catch(undefined),
});
export type OpenAtLoginRecord = z.infer<typeof RecordSchema>;

const recordFile = () => join(userDataRoot(), 'open-at-login.json');

/** Throws when the file is there and can't be read: its choice must not pass for a missing one. */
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

/** Who has chosen once stays so, whatever is written later. */
export function writeRecord(record: OpenAtLoginRecord): void {
  const decided = record.decided ?? readRecord().decided;
  atomicWriteSync(recordFile(), JSON.stringify({ ...record, decided }));
}
