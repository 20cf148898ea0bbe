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

/** The user whose sign-in has ended by itself. A later start can still offer to take their companions along. */
const lapsed = record(
  paths.lapsedUserPath,
  z.object({ user: UserSchema.optional().catch(undefined) }),
);

export const readLapsedUser = async (): Promise<AuthUser | undefined> => (await lapsed.read()).user;

/** Remembers the user, without their address, until they are back. */
export const storeLapsedUser = (user: AuthUser) =>
  lapsed.change(() => ({ user: { ...user, email: '' } }));

/** Forgets a user who is back, or has left the account. Another one is still remembered. */
export const forgetLapsedUser = (id: string | null) =>
  lapsed.change((stored) => (stored.user?.id === id ? {} : stored));
