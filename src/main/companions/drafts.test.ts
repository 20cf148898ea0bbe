import { readFile, writeFile } from 'node:fs/promises';
import { expect, test } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { setActiveScope } from '../profile/scope';
import { saveCharacter } from './characters';
import { keepDraft, readDrafts } from './drafts';
import { deleteCharacter } from './removal';
import { testCompanion } from './testCompanion';

freshUserData();

const { id } = testCompanion();

test('the latest drafts are kept, in the profile of the account that typed them', async () => {
  await saveCharacter(testCompanion({ id }));
  expect(await readDrafts()).toEqual({});
  const kept = ['is', 'is a', 'is a hat'].map((text) => keepDraft(id, { text }));
  kept.push(keepDraft('feedback', 'More cats'), keepDraft(`${id}:about`, 'A baker'));
  const path = paths.draftsPath();
  setActiveScope('5f0c8f0e-8a4b-4e0a-9a53-1f1f5f1f5f1f');
  await Promise.all([...kept, keepDraft('feedback', 'Fewer cats')]);
  expect(await readDrafts()).toEqual({ feedback: 'Fewer cats' });

  setActiveScope();
  await keepDraft('feedback', null);
  expect(await readDrafts()).toEqual({ [id]: { text: 'is a hat' }, [`${id}:about`]: 'A baker' });
  await deleteCharacter(id);
  expect(await readDrafts()).toEqual({});
  expect(await readFile(path, 'utf8')).not.toMatch(/hat|baker/);
  await writeFile(path, '{"drafts":3}');
  expect(await readDrafts()).toEqual({});
});
