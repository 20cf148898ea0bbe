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
  for (const [preferred_name, drafts] of [
    ['', { [FIRST_RUN_DRAFT]: 'answers' }],
    ['Ana', {}],
  ] as const) {
    setActiveScope();
    await keepDraft(FIRST_RUN_DRAFT, 'answers');
    await keepDraft('feedback', 'More cats');
    setActiveScope(crypto.randomUUID());
    await updateConfig((config) => ({ ...config, preferred_name }));
    await bringFirstRun();
    expect(await readDrafts()).toEqual(drafts);
    const account = getActiveScope();
    setActiveScope();
    expect(await readDrafts()).toEqual({ feedback: 'More cats' });
    await bringFirstRun(account);
    expect(await readDrafts()).toEqual({ feedback: 'More cats', ...drafts });
  }
});
