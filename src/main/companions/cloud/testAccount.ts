import { afterEach, beforeEach } from 'vitest';
import { setAuthState, toAuthUser } from '../../hosted/authState';
import { getClient } from '../../hosted/client';
import { invalidateTosCache } from '../../hosted/cloudWrites';
import { recordAcceptance } from '../../hosted/terms';
import { scriptedCloud } from '../../llm/scriptedCloud';
import { setActiveScope } from '../../profile/scope';

/** Sets up a cloud and a signed-in account for each test of a file. */
export function testAccount() {
  const scripted = scriptedCloud();
  let userId: string;
  beforeEach(async () => {
    userId = await signInAs('mia@example.com');
  });
  afterEach(() => setAuthState({ kind: 'local' }));

  /** Signs in with an account, which is created if necessary, and opens its profile. */
  async function signInAs(email: string): Promise<string> {
    const password = 'correct horse';
    const { accounts } = scripted.cloud;
    if (!accounts.find(email)) accounts.add(email, password);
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
      return scripted.cloud;
    },
    get userId() {
      return userId;
    },
    /** Returns all rows of a table in the cloud. */
    rows: (table = 'characters') => scripted.cloud.accounts.state.tables[table] ?? [],
  };
}
