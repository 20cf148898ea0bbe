import { basename } from 'node:path';
import { z } from 'zod';
import { parseObjectText } from '#shared/json';
import { logger } from '../service/log';
import { withFileLock } from './fileLock';
import { readIfThere, setAside, writeJson } from './files';

interface Options {
  /** A damaged file is put aside, where a person may still save something of it. */
  precious?: boolean;
  /** How far the text is indented; 0 keeps it in one line. */
  indent?: number;
}

/**
 * A record that the program keeps in a file of its own. The schema makes the first record out of
 * `{}`; so does a damaged file. One that can't be read just now is left alone: both functions reject.
 */
export const record = <T extends object>(
  pathNow: () => string,
  schema: z.ZodType<T>,
  { precious = false, indent }: Options = {},
) => ({
  async read(): Promise<T> {
    const path = pathNow();
    return withFileLock(path, () => load(path, schema, precious));
  },

  /** Stores what `change` makes of the record, and answers with it. */
  async change(change: (value: T) => T | Promise<T>): Promise<T> {
    const path = pathNow();
    return withFileLock(path, async () => {
      const value = await load(path, schema, precious);
      const before = JSON.stringify(value);
      const changed = schema.parse(await change(value));
      if (JSON.stringify(changed) !== before) await writeJson(path, changed, indent);
      return changed;
    });
  },
});

async function load<T>(path: string, schema: z.ZodType<T>, precious: boolean): Promise<T> {
  const text = await readIfThere(path);
  if (text === undefined) return schema.parse({});
  const { success, data } = schema.safeParse(parseObjectText(text));
  if (success) return data;
  logger.warn(`${basename(path)} is damaged and counts as empty`);
  if (precious) await setAside(path);
  return schema.parse({});
}

/** A list in such a record: what is damaged is left out, and the rest stays. */
export const soundOnly = <T>(schema: z.ZodType<T>) =>
  z
    .array(z.unknown())
    .catch([])
    .transform((entries) => entries.flatMap((entry) => schema.safeParse(entry).data ?? []));
