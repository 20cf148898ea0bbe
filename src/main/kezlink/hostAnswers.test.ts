import { mkdir, writeFile } from 'node:fs/promises';
import { expect, test } from 'vitest';
import { importAvatarZip } from '../avatars/store';
import { live2dFiles, zipOf } from '../avatars/testModel';
import { saveCharacter } from '../companions/characters';
import { testCompanion } from '../companions/testCompanion';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { answerHostAvatarCall, hostPortrait } from './hostAnswers';

freshUserData();

test('the host gets data only about its own companion', async () => {
  const [mia, tom] = [testCompanion(), testCompanion()];
  for (const companion of [mia, tom]) {
    await saveCharacter(companion);
    await importAvatarZip(companion.id, zipOf(live2dFiles()));
  }
  const ask = (...call: [Parameters<typeof answerHostAvatarCall>[1], ...unknown[]]) =>
    answerHostAvatarCall(mia.id, call[0], call.slice(1));
  expect(await ask('avatarGet', mia.id)).toMatchObject({ name: 'Mira 1' });
  expect(await ask('avatarModelFiles', mia.id)).toHaveLength(6);
  expect(await ask('avatarGet', tom.id)).toBeNull();
  expect(await ask('avatarModelFiles', tom.id)).toEqual([]);
  expect(await ask('facepackForCharacter', mia.id)).toBeNull();
  expect(await ask('facepackFile', null, 'facepack.json')).toBeNull();
});

test('returns only portrait addresses that the page may load', async () => {
  await mkdir(paths.portraitsDir(), { recursive: true });
  await writeFile(paths.portraitPath('mia'), 'x');
  expect(await hostPortrait('mia.png')).toEqual({
    url: expect.stringMatching(/^kez-room:\/\/_portrait\/mia\.png\?v=\d+$/),
    file: expect.stringContaining('mia.png'),
  });
  for (const url of ['https://a.test/b.png', 'data:image/png;base64,AA', './img/juk.png']) {
    expect(await hostPortrait(url)).toEqual({ url, file: null });
  }
  for (const refused of [null, 'gone.png', '../mia.png', './img/../../x.png', 'http://a.test/b']) {
    expect(await hostPortrait(refused)).toEqual({ url: null, file: null });
  }
});
