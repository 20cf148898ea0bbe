import { z } from 'zod';
import { paths } from '../profile/paths';
import { record } from '../storage/record';

const IDENTITY_MAX = 20;

const merged = record(
  paths.analyticsIdentityPath,
  z.record(z.string(), z.unknown()).transform((ids) => {
    const valid = Object.entries(ids).filter(
      (id): id is [string, string] => typeof id[1] === 'string',
    );
    return Object.fromEntries(valid.slice(-IDENTITY_MAX));
  }),
);

/**
 * Whether an anonymous user's events may join those of `userId`. They join only the first account
 * that signs in on the profile.
 */
export async function mayMerge(anonymousId: string, userId: string): Promise<boolean> {
  if (!anonymousId || anonymousId === userId) return false;
  const ids = await merged.change((ids) => ({ ...ids, [anonymousId]: ids[anonymousId] ?? userId }));
  return ids[anonymousId] === userId;
}
