import { z } from 'zod';
import type { AuthUser } from '#shared/account';
import { paths } from '../profile/paths';
import { record } from '../storage/record';

const UserSchema = z.object({
  id: z.guid(),
  email: z.string(),
  emailVerified: z.boolean(),
  createdAt: z.string(),
});

/**
 * The user whose session ended without a sign-out. Later starts can still offer to keep their
 * companions.
 */
const lapsed = record(
  paths.lapsedUserPath,
  z.object({ user: UserSchema.optional().catch(undefined) }),
);

export const readLapsedUser = async (): Promise<AuthUser | undefined> => (await lapsed.read()).user;

/** Stores the user without their email address, until they sign in again. */
export const storeLapsedUser = (user: AuthUser) =>
  lapsed.change(() => ({ user: { ...user, email: '' } }));

/** Forgets this user, but not another one. */
export const forgetLapsedUser = (id: string | null) =>
  lapsed.change((stored) => (stored.user?.id === id ? {} : stored));
