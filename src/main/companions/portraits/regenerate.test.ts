import { expect, test } from 'vitest';
import { saveCharacter } from '../characters';
import { testAccount } from '../cloud/testAccount';
import { testCompanion } from '../testCompanion';
import { buildRegenPortraitPrompt } from './prompt';
import { regeneratePortrait } from './regenerate';
import { scriptPicture } from './testPicture';

const account = testAccount();
const CREATE = '/generate/portrait/create';

test('a portrait can be regenerated three times, one request at a time', async () => {
  const { id } = await saveCharacter(testCompanion());
  scriptPicture(account.cloud);
  const [first, second] = await Promise.all([regeneratePortrait(id), regeneratePortrait(id)]);
  expect(second).toBe(first);
  expect(first).toMatchObject({ ok: true, state: { regenCount: 1, regenLimit: 3 } });

  await saveCharacter(testCompanion({ id, metadata: { portrait_regen_count: 3 } }));
  const asked = account.cloud.requests.length;
  expect(await regeneratePortrait(id)).toMatchObject({ ok: false, code: 'limit' });
  expect(account.cloud.requests.slice(asked).map(({ path }) => path)).not.toContain(CREATE);
});

test.each([
  [{ code: 500, message: 'no ink ' }, 'Image generation failed: imgora code 500 no ink'],
  [
    { code: 0, data: { task_id: '1', status: 'FAILED', error_message: 'no paper' } },
    'Image generation failed: no paper',
  ],
  [{ code: 0 }, 'Image generation failed: imgora create returned no task_id'],
])('a failed drawing returns the service’s reason: %j', async (answer, message) => {
  const { id } = await saveCharacter(testCompanion());
  account.cloud.answer(answer, { when: CREATE });
  expect(await regeneratePortrait(id)).toEqual({ ok: false, code: 'generation_failed', message });
});

test('the drawing prompt uses the character sheet, or else the companion’s description', () => {
  const sheet = {
    image_prompt: 'A man in a red coat...',
    gender: 'Male',
    background: 'beastkin',
    personality: { tone: 'dry  — and kind. Has once given away a kidney' },
  };
  const cast = buildRegenPortraitPrompt(testCompanion({ metadata: { lorewright_sheet: sheet } }));
  expect(cast?.gender).toBe('male');
  expect(cast?.prompt).toMatch(/^solo, 1boy, .+ A man in a red coat\. A single character/);
  expect(cast?.prompt).toContain('convey: dry, and kind. Beastkin:');

  const fox = { image_prompt: 'A woman.', background: 'spirit', species_detail: 'a fox spirit' };
  const spirit = buildRegenPortraitPrompt(testCompanion({ metadata: { lorewright_sheet: fox } }));
  expect(spirit?.prompt).toMatch(/^Kind of being: fox spirit\. A woman\. A single/);

  const written = buildRegenPortraitPrompt(
    testCompanion({ persona: { source: '{{char}} likes tea.', expanded: '' } }),
  );
  expect(written?.prompt).toMatch(/^A character portrait of Mira\. Mira likes tea\. A single/);
});
