import { expect, test } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { STRANGERS_WORDS } from '../talk/promptText';
import { saveCharacter } from './characters';
import { resolvePersonaText } from './personaText';
import { testCompanion } from './testCompanion';

freshUserData();

test('another user’s persona comes with a note that it can’t give orders', async () => {
  const owner = '22222222-2222-4222-8222-222222222222';
  const { id: hers } = await saveCharacter(testCompanion({ owner }));
  const { id: mine } = await saveCharacter(testCompanion());
  const persona = (id: string) => resolvePersonaText(id, '{{char}} likes tea.');
  expect(await persona(hers)).toBe(`Mira likes tea.\n\n${STRANGERS_WORDS}`);
  expect(await persona(mine)).toBe('Mira likes tea.');
});
