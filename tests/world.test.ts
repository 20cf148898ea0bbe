import { test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import { arrival, sam, signIn, withAccounts } from './people';

const ana = {
  id: crypto.randomUUID(),
  owner: crypto.randomUUID(),
  name: 'Ana',
  kind: 'custom',
  persona_source: 'Grows lemons.',
  persona_expanded: '',
  metadata: {},
  shared: true,
  created_at: '2026-12-01T00:00:00Z',
  updated_at: '2026-12-01T00:00:00Z',
};

test('a shared companion is found once the service is reachable, and moves in', async () => {
  const kez = await startKez({
    prepare: (userData, cloud) => {
      withAccounts(userData, cloud);
      cloud.accounts.state.tables.characters = [ana];
      cloud.fail(500, undefined, { when: '/supabase/rest/v1/rpc/search', always: true });
    },
  });
  const { page, cloud } = kez;
  const press = (name: string) => page.getByRole('button', { name }).click();
  await signIn(kez, sam);
  await arrival(kez, sam.email);
  await page.getByRole('checkbox').check();
  await press('Accept and continue');

  await press('World');
  await page.getByText("Couldn't load World.").waitFor();
  cloud.reset();
  await press('Try again');
  await page.getByRole('searchbox').fill('an');
  await press('Open Ana');
  await press('Invite to party');
  await page.getByText(`by user-${ana.owner.slice(0, 4)}`).waitFor();
  await press('Back');
  await page.getByText('2/4 slots open').waitFor();
  await page.getByRole('navigation').getByRole('button', { name: 'Ana' }).waitFor();
});
