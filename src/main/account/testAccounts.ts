import { afterEach, beforeEach, vi } from 'vitest';
// biome-ignore lint/style/noRestrictedImports: only tests use this file
import type { Cloud } from '../../../dev/cloud/server';
import { setAuthState } from '../hosted/authState';
import { closeClient } from '../hosted/client';
import { SESSION_KEY, sessionStore } from '../hosted/sessionStore';
import { scriptedCloud } from '../llm/scriptedCloud';
import { setActiveScope } from '../profile/scope';
import { logger } from '../service/log';
import { followAccounts } from './following';

export const sam = { email: 'sam@example.com', password: 'correct horse' };
export const ana = { email: 'ana@example.com', password: 'battery staple' };

/** Gives each test a cloud with accounts for Sam and Ana. Nobody is signed in. */
export function testAccounts(): { readonly cloud: Cloud } {
  const scripted = scriptedCloud();
  beforeEach(() => {
    vi.spyOn(logger, 'warn').mockReturnValue();
    vi.spyOn(logger, 'info').mockReturnValue();
    for (const { email, password } of [sam, ana]) scripted.cloud.accounts.add(email, password);
  });
  afterEach(async () => {
    await closeClient();
    setAuthState({ kind: 'local' });
    vi.restoreAllMocks();
  });
  return scripted;
}

/** Stores a session, as after an earlier run with a signed-in user. */
export async function leaveSession(cloud: Cloud, email: string, expiresIn = 3600) {
  const user = cloud.accounts.find(email);
  if (!user) throw new Error(`${email} has no account`);
  const session = cloud.accounts.openSession(user);
  const expires_at = Math.floor(Date.now() / 1000) + expiresIn;
  await sessionStore.setItem(SESSION_KEY, JSON.stringify({ ...session, expires_at }));
  return { user, session };
}

/** Follows accounts with a switch that only sets the scope. */
export const follow = (switched: (userId: string | null) => void = () => {}) =>
  followAccounts(async (userId) => {
    setActiveScope(userId);
    switched(userId);
  });
