import { expect, test } from 'vitest';
import { updateConfig } from '../../config/store';
import { saveApiKey } from '../../llm/keys';
import { scriptedCloud } from '../../llm/scriptedCloud';
import { getCharacter } from '../characters';
import { generateUnique } from './generateUnique';

const services = scriptedCloud();

test('without an account, the user’s own model generates a companion without a portrait', async () => {
  await updateConfig((config) => ({ ...config, ai_backend_kind: 'local', provider: 'anthropic' }));
  await saveApiKey('sk-own');
  // Two useless answers: the companion then stays as she was rolled.
  for (const sheet of ['Once upon a time', '{}']) services.cloud.reply(sheet);
  services.cloud.reply('# CORE\nkind\n# VOICE\nshort\n# EXTERNAL\nwarm\n# INTERNAL\ntruth');
  const stages = new Set<string>();
  const result = await generateUnique({ gender: 'male' }, (stage) => stages.add(stage));
  if (!result.ok) throw new Error(result.message);
  const companion = await getCharacter(result.characterId);
  expect(companion).toMatchObject({ owner: null, portrait_image: null, kind: 'unique' });
  expect(companion?.persona.source).toContain(companion?.name);
  expect([...stages]).toEqual(['sheet', 'persona', 'saving']);
});

test('a model that is too small to expand a persona still leads to a companion', async () => {
  await updateConfig((config) => ({ ...config, ai_backend_kind: 'local', provider: 'ollama' }));
  services.replaceServices();
  services.cloud.reply('Sure! Here is your character.', { always: true });
  const result = await generateUnique({ gender: 'female' }, () => {});
  if (!result.ok) throw new Error(result.message);
  const { persona } = (await getCharacter(result.characterId)) ?? {};
  expect(persona?.expanded).toBe(persona?.source);
});
