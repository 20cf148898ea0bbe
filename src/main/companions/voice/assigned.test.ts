import { expect, test } from 'vitest';
import { freshUserData } from '../../profile/freshUserData';
import { setActiveScope } from '../../profile/scope';
import { getCharacter, patchCharacter, saveCharacter } from '../characters';
import { testCompanion } from '../testCompanion';
import { assignedVoiceId, ownVoiceStandInId, previewVoiceIdFor, resolveVoiceId } from './assigned';
import { personaVoiceHints } from './personaHints';

freshUserData();

const SAM = '11111111-1111-4111-8111-111111111111';
const ANNA = '22222222-2222-4222-8222-222222222222';
const POOL = 'FNhoq0qHG3T8YOWzBtd6';
const LEGACY = 'EXAVITQu4vr4xnSDxMaL';
const own = { voiceId: 'myOwnVoice1', voiceOwn: { name: 'Me', gender: 'male' } };

test('a companion without a voice is assigned one permanently, and other edits are kept', async () => {
  const mira = await saveCharacter(testCompanion({ metadata: { voiceId: 'unknownVoice' } }));
  await patchCharacter(mira.id, (stored) => ({ ...stored, name: 'Mira the Second' }));
  const voiceId = await resolveVoiceId(mira);
  const stored = await getCharacter(mira.id);
  expect(stored).toMatchObject({ name: 'Mira the Second', metadata: { voiceId } });
  expect(previewVoiceIdFor(mira)).toBe(voiceId);

  const other = await saveCharacter(testCompanion({ metadata: { voiceId: LEGACY } }));
  expect(await resolveVoiceId(other)).toBe(LEGACY);
  const silent = testCompanion({ metadata: { voiceId: 'none' } });
  await expect(resolveVoiceId(silent)).rejects.toThrow(
    'VOICE_DISABLED: this companion has no voice',
  );
});

test('a voice chosen during the assignment is kept', async () => {
  const mira = await saveCharacter(testCompanion());
  const choose = patchCharacter(mira.id, (stored) => ({ ...stored, metadata: { voiceId: POOL } }));
  expect(await resolveVoiceId(mira)).toBe(POOL);
  await choose;
});

test('a user’s own voice is used only for that user’s companions', async () => {
  setActiveScope(SAM);
  expect(assignedVoiceId(testCompanion({ metadata: own, owner: SAM }))).toBe(own.voiceId);
  expect(assignedVoiceId(testCompanion({ metadata: own, is_default: true }))).toBeNull();
  const hers = testCompanion({ metadata: { ...own, voiceShared: POOL }, owner: ANNA });
  expect(await resolveVoiceId(hers)).toBe(POOL);
  const legacy = { ...hers, metadata: { ...own, voiceShared: LEGACY } };
  expect(ownVoiceStandInId(legacy)).not.toBe(LEGACY);
  const library = { voiceId: 'libraryVoice', voiceLibrary: { name: 'Ann' } };
  expect(assignedVoiceId({ ...hers, metadata: library })).toBe('libraryVoice');
});

test.each([
  ['A sarcastic, cheerful and calm cyborg', { seeds: ['sardonic', 'sunny'], robot: true }],
  ['Deadpan and stoic, a maid', { seeds: ['stoic'], robot: false }],
  ['An AI with dry wit', { seeds: ['dry-witted'], robot: true }],
  ['她是个害羞又温柔的AI', { seeds: ['timid', 'gentle'], robot: true }],
  ['陽気で好奇心旺盛なロボット', { seeds: ['sunny', 'curious'], robot: true }],
  ['Застенчивая и любопытная, она ИИ', { seeds: ['timid', 'curious'], robot: true }],
  ['Uma IA tímida. Manda mensagem, chora lágrimas', { seeds: ['timid'], robot: true }],
  ['Una guerrera orgullosa. Le gustan los regalos', { seeds: ['fierce', 'proud'], robot: false }],
  ['Giulia, allegra e dolce. Vuole bene ai bambini', { seeds: ['sunny', 'gentle'], robot: false }],
])('finds the voice traits in "%s"', (persona, hints) => {
  expect(personaVoiceHints(persona)).toEqual(hints);
});

test.each([
  'An AI that runs a lighthouse',
  'Nova, a kind AI. She is 3.',
  "She's an AI who got lost",
  'A caring AI',
  'Es una IA que cuida un faro',
  "Un'IA gentile",
  'ИИ, который управляет маяком',
  '灯台を管理するAIです。',
  '她是人工智能。',
  'Ein Robot? Sí, un androide.',
  '壊れたロボット',
])('"%s" is a robot', (persona) => {
  expect(personaVoiceHints(persona).robot).toBe(true);
});

test.each([
  'A 31-year-old software engineer who works on AI',
  'She repairs sewing machines',
  'An AI researcher, fond of synthetic fabrics',
  'A woman building AI. A fan of AI.',
  'Writes apps for Android, builds robots',
  'Ana, ingeniera de IA. Trabaja en IA.',
  'Giulia aiuta ai bambini',
  'Инженер, занимается ИИ. Любит ИИ.',
  '她研究人工智能，做机器人的女孩',
  'ロボットを作る女の子。専門はAIです',
])('"%s" is a person', (persona) => {
  expect(personaVoiceHints(persona).robot).toBe(false);
});
