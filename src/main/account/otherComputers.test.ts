import { app } from 'electron';
import { expect, test, vi } from 'vitest';
import { getCharacter } from '../companions/characters';
import { characterToRow } from '../companions/cloud/characterRows';
import { testAccount } from '../companions/cloud/testAccount';
import { testCompanion } from '../companions/testCompanion';
import { followOtherComputers } from './otherComputers';

const account = testAccount();

test('a companion from another computer arrives when the user returns to this one', async () => {
  followOtherComputers();
  const nova = testCompanion({ name: 'Nova' });
  const row = characterToRow(nova, account.userId);
  account.cloud.accounts.state.tables.characters = [{ ...row, updated_at: nova.created }];
  app.emit('browser-window-focus');
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 3_600_000 });
  try {
    const before = account.cloud.requests.length;
    app.emit('browser-window-focus');
    app.emit('browser-window-focus');
    await vi.waitFor(async () =>
      expect(await getCharacter(nova.id)).toMatchObject({ name: 'Nova' }),
    );
    const lists = account.cloud.requests.slice(before).filter(({ query }) => query.owner);
    expect(lists).toHaveLength(1);
  } finally {
    vi.useRealTimers();
  }
});
