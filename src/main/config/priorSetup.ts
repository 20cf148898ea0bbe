/*
 * Looks for traces that a user left in a profile, cheapest first: a repair in this run or a
 * quarantined file, then a name in the backup or in a copy from a reset, then notes or a
 * conversation in a companion's folder. The first trace found ends the search. Files that can't be
 * read count as no trace.
 */
import { existsSync } from 'node:fs';
import { open, readdir, readFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { parseObjectText } from '#shared/json';
import { notesIn, transcriptIn } from '../profile/paths';
import { backupPathOf, configPathOf, copiesOf, QUARANTINE_PREFIX, RESET_PREFIX } from './copies';
import { extractIdentityKeys } from './damaged';
import { wasRestored } from './recoveries';

const TRANSCRIPT_HEAD_BYTES = 65_536;

/** Whether this profile was set up before, even if its settings have lost the user's name. */
export async function configShowsPriorSetup({ scope }: { scope?: string } = {}): Promise<boolean> {
  const target = configPathOf(scope);
  // A quarantined copy counts by its existence, even if it is empty. The copies below must hold a
  // name.
  if (wasRestored(target) || (await copiesOf(target, QUARANTINE_PREFIX)).length > 0) return true;
  for (const path of [backupPathOf(target), ...(await copiesOf(target, RESET_PREFIX))]) {
    if (await holdsName(path)) return true;
  }
  const memory = join(dirname(target), 'memory');
  for (const companion of await namesIn(memory)) {
    const folder = join(memory, companion);
    if (existsSync(notesIn(folder)) || (await holdsConversation(transcriptIn(folder)))) return true;
  }
  return false;
}

const namesIn = (folder: string): Promise<string[]> => readdir(folder).catch(() => []);

async function holdsName(path: string): Promise<boolean> {
  const text = await readFile(path, 'utf8').catch(() => '');
  // Damaged text gives no object, so the name is then searched in the raw text.
  const { preferred_name: name } = parseObjectText(text) ?? extractIdentityKeys(text);
  return typeof name === 'string' && name.trim() !== '';
}

async function holdsConversation(transcript: string): Promise<boolean> {
  const head = await readHead(transcript).catch(() => '');
  // The head may end amid a line. That piece doesn't parse and is passed over like other damaged
  // lines.
  return head.split('\n').some((line) => {
    const role = parseObjectText(line)?.role;
    return role === 'user' || role === 'companion';
  });
}

async function readHead(path: string): Promise<string> {
  const file = await open(path);
  try {
    const { buffer, bytesRead } = await file.read(Buffer.alloc(TRANSCRIPT_HEAD_BYTES));
    // Decode just the bytes that were read, as a short file leaves the rest of the buffer zeroed.
    return buffer.toString('utf8', 0, bytesRead);
  } finally {
    await file.close();
  }
}
