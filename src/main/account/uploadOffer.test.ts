import { expect, test } from 'vitest';
import { patchCharacter, saveCharacter } from '../companions/characters';
import { processNext } from '../companions/cloud/syncWorker';
import { testAccount } from '../companions/cloud/testAccount';
import { testCompanion } from '../companions/testCompanion';
import { listLocalOnly } from './uploadOffer';

const account = testAccount();

test('who was deleted on another computer is not offered for upload, nor who is on the way', async () => {
  const deleted = await saveCharacter(testCompanion({ name: 'Deleted' }));
  await processNext();
  account.cloud.accounts.state.tables.characters = [];
  await saveCharacter(testCompanion({ name: 'On the way' }));
  await saveCharacter(testCompanion({ name: 'Brought along' }), { onlyHere: true });
  expect((await listLocalOnly()).characters).toMatchObject([{ name: 'Brought along' }]);

  // Whoever goes on with her has her back.
  await patchCharacter(deleted.id, (it) => ({ ...it, name: 'Back again' }));
  for (let passes = 0; passes < 3; passes++) await processNext();
  expect(account.rows().map(({ name }) => name)).toEqual(['On the way', 'Back again']);
});
