/*
 * Follows each built-in companion's pack from its manifest to an image and reads that file, so a
 * broken link anywhere in this chain fails the test.
 */
import { expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { saveCharacter } from '../../companions/characters';
import { testCompanion } from '../../companions/testCompanion';
import { freshUserData } from '../../profile/freshUserData';
import { facepackFor, readPackFile, readPackManifest } from './facepacks';

freshUserData();

test('built-in companions have a face until their portrait is replaced', async () => {
  for (const id of Object.values(DEFAULT_CHARACTER_UUIDS)) {
    const companion = testCompanion({ id });
    await saveCharacter(companion);
    const pack = (await facepackFor(id)) ?? '';
    const base = (await readPackManifest(pack))?.expressions.neutral?.poses.c?.base ?? '';
    expect(await readPackFile(pack, base)).not.toBeNull();
    // Any portrait gives `faceSourceOf` a result, and then `facepackFor` returns `null` for a
    // built-in companion without her own pack.
    await saveCharacter({ ...companion, portrait_image: 'https://a.test/b.png' });
    expect(await facepackFor(id)).toBeNull();
  }
});
