import { expect, test } from 'vitest';
import { testPng } from '../avatars/testModel';
import { patchCharacter, saveCharacter } from '../companions/characters';
import { dropOpsForUuid } from '../companions/cloud/syncQueue';
import { processNext } from '../companions/cloud/syncWorker';
import { testAccount } from '../companions/cloud/testAccount';
import { addPortraitVersion } from '../companions/portraits/versions';
import { testCompanion } from '../companions/testCompanion';
import { listLocalOnly, uploadLocalOnly } from './uploadOffer';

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

test('a portrait that can’t follow at once comes later', async () => {
  const { id } = await saveCharacter(testCompanion(), { onlyHere: true });
  await addPortraitVersion(id, testPng(), 'upload');
  await dropOpsForUuid(id);
  account.cloud.refuse({ when: '/supabase/functions/v1/sign-character-asset-upload' });
  expect(await uploadLocalOnly([id])).toEqual([{ id, ok: true }]);
  await processNext();
  expect(Object.keys(account.cloud.accounts.state.files)).toEqual([
    `portraits/${account.userId}/${id}.png`,
  ]);
});
