import { basename } from 'node:path';
import { z } from 'zod';
import { parseObjectText } from '#shared/json';
import { logger } from '../service/log';
import { withFileLock } from './fileLock';
import { readIfThere, setAside, writeJson } from './files';

interface Options {
  /** Whether to keep a copy of a damaged file, so that its content may be rescued. */
  precious?: boolean;
  /** The JSON indentation; 0 writes a single line. */
  indent?: number;
}

/**
 * A record that is kept in a file of its own. If the file is missing or damaged, the schema creates
 * the record from `{}`. If it can't be read, both functions reject and the file stays as it is.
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

  /** Replaces the record by the result of `change`, and returns it. */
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

/** A list that drops invalid entries and keeps the others. */
export const validEntries = <T>(schema: z.ZodType<T>) =>
  z
    .array(z.unknown())
    .catch([])
    .transform((entries) => entries.flatMap((entry) => schema.safeParse(entry).data ?? []));
