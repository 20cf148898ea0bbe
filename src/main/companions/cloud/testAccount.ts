import { afterEach, beforeEach, vi } from 'vitest';
// biome-ignore lint/style/noRestrictedImports: only tests use this file
import { type Cloud, startCloud } from '../../../../dev/cloud/server';
import { setAuthState, toAuthUser } from '../../hosted/authState';
import { closeClient, getClient } from '../../hosted/client';
import { invalidateTosCache } from '../../hosted/cloudWrites';
import { recordAcceptance } from '../../hosted/terms';
import { freshUserData } from '../../profile/freshUserData';
import { setActiveScope } from '../../profile/scope';

/** Gives each test of a file a cloud, and an account in it whose profile is open. */
export function testAccount() {
  let cloud: Cloud;
  let userId: string;
  freshUserData();
  beforeEach(async () => {
    cloud = await startCloud();
    for (const [name, value] of Object.entries(cloud.env)) vi.stubEnv(name, value);
    userId = await signInAs('mia@example.com');
  });
  afterEach(async () => {
    setAuthState({ kind: 'local' });
    await closeClient();
    vi.unstubAllEnvs();
    await cloud.close();
  });

  /** Signs in somebody with an account of their own; the program's state follows. */
  async function signInAs(email: string): Promise<string> {
    const password = 'correct horse';
    if (!cloud.accounts.find(email)) cloud.accounts.add(email, password);
    const { data, error } = await (await getClient()).auth.signInWithPassword({ email, password });
    if (error) throw error;
    setAuthState({ kind: 'signed_in', user: toAuthUser(data.user) });
    setActiveScope(data.user.id);
    invalidateTosCache();
    await recordAcceptance(data.user.id);
    return data.user.id;
  }

  return {
    signInAs,
    get cloud() {
      return cloud;
    },
    get userId() {
      return userId;
    },
    /** A table of the cloud, with everybody's rows. */
    rows: (table = 'characters') => cloud.accounts.state.tables[table] ?? [],
  };
}
