import { readFile, writeFile } from 'node:fs/promises';
import { expect, test } from 'vitest';
import { FIRST_RUN_DRAFT } from '#shared/drafts';
import { updateConfig } from '../config/store';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { getActiveScope, setActiveScope } from '../profile/scope';
import { saveCharacter } from './characters';
import { bringFirstRun, keepDraft, readDrafts } from './drafts';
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

test('an unfinished first run comes along through a sign-in and sign-out', async () => {
  const run = { name: 'Robin' };
  const open = async (scope?: string) => {
    const previous = getActiveScope();
    setActiveScope(scope);
    await bringFirstRun(previous);
    return readDrafts();
  };
  const begun = { [FIRST_RUN_DRAFT]: expect.objectContaining(run) };
  const [ana, sam, mia] = [crypto.randomUUID(), crypto.randomUUID(), crypto.randomUUID()];
  await updateConfig((config) => ({ ...config, preferred_name: 'Mia' }), { scope: mia });
  await keepDraft('feedback', 'More cats');
  await keepDraft(FIRST_RUN_DRAFT, run);
  expect(await open(ana)).toEqual(begun);
  expect(await open()).toEqual({ feedback: 'More cats', ...begun });
  expect(await open(ana)).toEqual(begun);
  await open();
  expect(await open(sam), 'another account').toEqual({});
  expect(await open()).toEqual({ feedback: 'More cats' });
  await keepDraft(FIRST_RUN_DRAFT, run);
  expect(await open(mia), 'an account that is set up').toEqual({});
  expect(await open()).toEqual({ feedback: 'More cats' });
});
