import { expect, test } from 'vitest';
import { modelFamily, providerProps } from './providerProps';

test.each([
  ['openai/gpt-oss-120b', 'gpt_oss'],
  ['gpt-5-mini', 'gpt'],
  ['openai/o3-mini', 'gpt'],
  ['chatgpt-4o-latest', 'gpt'],
  ['anthropic/claude-haiku-4.5', 'claude'],
  ['meta-llama/Llama-3.3-70B-Instruct-Turbo', 'llama'],
  ['codestral-latest', 'mistral'],
  ['microsoft/phi-4', 'phi'],
  ['dolphin-mixtral', 'mistral'],
  ['solo3-mini', 'other'],
  ['  ', null],
  [undefined, null],
])('the model %j is of the family %j', (model, family) => {
  expect(modelFamily(model)).toBe(family);
});

test('events name the provider and the family of the model, never the model', () => {
  const defaults = { anthropic: 'claude-haiku', ollama: 'llama3.2' };
  const props = (provider: string, entry?: unknown) =>
    Object.values(
      providerProps('local', true, { provider, provider_config: { [provider]: entry } }, defaults),
    );
  expect(props('ollama')).toEqual(['ollama', 'ollama', 'llama']);
  expect(props('ollama', { model: ' qwen3:8b ' })).toEqual(['ollama', 'ollama', 'qwen']);
  expect(props('openrouter', { model: 7 })).toEqual(['byok', 'openrouter', null]);
  expect(props('chatgpt', null)).toEqual(['chatgpt', 'chatgpt', null]);
  expect(props('My-own')).toEqual(['byok', 'anthropic', 'claude']);

  const cfg = { provider: 'openai', provider_config: {} };
  expect(providerProps('cloud-proxy', false, cfg, defaults).llm_provider).toBe('kez_cloud');
  expect(providerProps('local', false, cfg, defaults).llm_provider).toBe('unset');
});
