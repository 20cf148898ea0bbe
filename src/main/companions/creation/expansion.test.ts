import { expect, test } from 'vitest';
import type { ExpansionProgress } from '#shared/creation';
import { updateConfig } from '../../config/store';
import { saveApiKey } from '../../llm/keys';
import { scriptedCloud } from '../../llm/scriptedCloud';
import { expandPersona } from './expansion';

const services = scriptedCloud();
const SECTIONS = '# CORE\nMira – tea.\n## voice\nhey\n# EXTERNAL\nkind\n# INTERNAL\ntruth';
const EXPAND = '/free/expand';

const hosted = () => updateConfig((config) => ({ ...config, ai_backend_kind: 'cloud-proxy' }));
const expand = (onProgress?: (progress: ExpansionProgress) => void) =>
  expandPersona({ name: 'Mira', source: 'Likes tea.', onProgress });

test('reports progress while a persona is written, and stores it without its settings', async () => {
  await hosted();
  services.cloud.reply(`PROACTIVENESS: agentic\n${SECTIONS}`, { when: EXPAND });
  const reports: ExpansionProgress[] = [];
  const { expanded, proactiveness } = await expand((progress) => reports.push(progress));
  expect(proactiveness).toBe(2);
  expect(expanded).toBe(SECTIONS.replace('–', '-'));
  expect(reports[0]).toEqual({ fraction: 0.02, section: 'Connecting' });
  expect(reports.at(-1)?.section).toBe('Values & needs');
  const fractions = reports.map(({ fraction }) => fraction);
  expect(fractions).toEqual(fractions.toSorted((a, b) => a - b));
  expect(Math.max(...fractions)).toBeLessThanOrEqual(0.97);
});

test.each([
  ['**CORE**\nMira\n# **VOICE**\nhey\n## 3. External:\nkind\n__INTERNAL:__\ntruth', ''],
  ['CORE\nMira\nVOICE:\nhey\nEXTERNAL\nkind\nINTERNAL:\ntruth', ''],
  ['```markdown\n# CORE\nMira\n# VOICE\nhey\n# EXTERNAL\nkind\n# INTERNAL\ntruth\n```', ''],
  [
    'She is Mira.\n\n# CORE\nMira\n# VOICE\nhey\n# EXTERNAL\nkind\n# INTERNAL\ntruth\n\nLet me know if you would like any changes!',
    'She is Mira.\n\n',
  ],
  ...[
    '如果你想修改，随时告诉我！',
    '変更したい点があれば教えてください。',
    'Если нужно что-то изменить, дай знать!',
    'Me avise se quiser mudanças!',
    'Avísame si quieres cambios.',
    'Fammi sapere se vuoi modifiche!',
  ].map((offer) => [
    `# CORE\nMira\n# VOICE\nhey\n# EXTERNAL\nkind\n# INTERNAL\ntruth\n\n${offer}`,
    '',
  ]),
])('a persona written as %j is tidied', async (answer, before) => {
  await hosted();
  services.cloud.reply(`PROACTIVENESS: agentic\n${answer}`, { when: EXPAND });
  const tidy = '# CORE\nMira\n# VOICE\nhey\n# EXTERNAL\nkind\n# INTERNAL\ntruth';
  expect((await expand()).expanded).toBe(before + tidy);
});

test.each([
  ['REFUSED:REAL_PERSON\n', "you can't create characters of real people"],
  [SECTIONS.replace('# INTERNAL', 'Inside'), 'missing sections (INTERNAL)'],
  ['  ', 'empty response from model'],
])('an answer of %j is refused', async (answer, why) => {
  await hosted();
  services.cloud.reply(answer, { when: EXPAND });
  await expect(expand()).rejects.toThrow(`persona expansion failed: ${why}`);
});

test('the service’s daily limit and the rate limit of the user’s key have different errors', async () => {
  await hosted();
  services.cloud.fail(429, undefined, { when: EXPAND, always: true });
  await expect(expand()).rejects.toThrow('persona expansion failed: daily_limit_reached');

  await updateConfig((config) => ({ ...config, ai_backend_kind: 'local' }));
  await saveApiKey('sk-own');
  services.cloud.fail(429, undefined, { always: true });
  await expect(expand()).rejects.toThrow('persona expansion failed: RATE_LIMITED');
});

test('a persona cut off at the length limit is requested again, and never stored in part', async () => {
  await hosted();
  const half = { when: EXPAND, isCut: true };
  services.cloud.reply(SECTIONS.slice(0, -3), half);
  services.cloud.reply(SECTIONS, { when: EXPAND });
  expect((await expand()).expanded).toMatch(/truth$/);
  const bodies = services.cloud.requests.map(({ body }) => body as { max_tokens?: number });
  expect(bodies.flatMap(({ max_tokens }) => max_tokens ?? [])).toEqual([2048, 8192]);

  services.cloud.reply(SECTIONS.slice(0, -3), { ...half, always: true });
  await expect(expand()).rejects.toThrow('Shorten the description.');
});

test('the user’s own model gets the latest instructions from the hosted service', async () => {
  await updateConfig((config) => ({ ...config, provider: 'ollama', ai_backend_kind: 'local' }));
  services.cloud.answer({ expansionSystem: 'The newest way.' }, { when: '/free/prompts' });
  const asked = expand();
  await expect(asked).rejects.toThrow('persona expansion failed: ');
  expect(services.cloud.requests.map(({ path }) => path)).toContain('/free/prompts');
});
