import { createHash, randomUUID } from 'node:crypto';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { z } from 'zod';
import { parseText } from '#shared/json';
import { paths } from '../../profile/paths';
import { type Feed, readFeedText } from './feed';
import { log } from './log';

const RuleSchema = z.object({
  version: z.string(),
  percent: z.number().transform((percent) => Math.min(100, Math.max(0, percent))),
});

function readId(file: string): string {
  try {
    return readFileSync(file, 'utf8').trim();
  } catch {
    return '';
  }
}

/** Returns the id that decides when this installation gets a gradual update. */
export const installId = (packagesDir: string): string =>
  readId(join(packagesDir, '.betaId')) || userDataInstallId();

export function userDataInstallId(): string {
  const file = join(paths.userData(), 'update-install-id');
  const storedId = readId(file);
  if (storedId) return storedId;
  const newId = randomUUID();
  try {
    writeFileSync(file, newId);
  } catch {
    // Use the id for this run only.
  }
  return newId;
}

/**
 * Returns 0 to 99. It depends on the version, so that different installations are first each time.
 */
export const rolloutBucket = (id: string, version: string): number =>
  createHash('sha256').update(`${id}:${version}`).digest().readUInt32BE() % 100;

/** Whether this installation may have the version yet. False if the rule can't be read. */
export async function rolloutOpen(
  version: string,
  { address, channel }: Feed,
  packagesDir: string,
): Promise<boolean> {
  const hold = (why: string): false => {
    log(`rollout ${why}; holding ${version}`);
    return false;
  };
  try {
    const text = await readFeedText(address, `rollout.${channel}.json`);
    if (text === undefined) return true;
    const { data: rule } = RuleSchema.safeParse(parseText(text));
    if (!rule) return hold('file is not a rule');
    if (rule.version !== version) return true;
    return rolloutBucket(installId(packagesDir), version) < rule.percent;
  } catch (error) {
    return hold(`check failed (${(error as Error).message})`);
  }
}
