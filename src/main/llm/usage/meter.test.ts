import { expect, test } from 'vitest';
import { type CloudRequest, isLine } from '../../../../dev/cloud/script';
import { updateConfig } from '../../config/store';
import type { ModelProvider, ModelRequest, ModelResult } from '../../models/types';
import { callMetered } from '../../models/usage';
import { drainScopedWrites } from '../../profile/barrier';
import { saveApiKey } from '../keys';
import { buildLlmProvider } from '../provider';
import { scriptedCloud } from '../scriptedCloud';
import { readUsageSummary } from './ledger';

const scripted = scriptedCloud();

const STORY = 'There was a fox. One day, she said: stop it now, please';
const interrupted = new AbortController();
/** Interrupts a request once it has reached the service. */
const isInterrupting = (request: CloudRequest) => {
  if (isLine(request)) interrupted.abort();
  return isLine(request);
};

test.each<[string, () => void, boolean, Partial<ModelRequest>?]>([
  ['cut at a stop sequence', () => scripted.cloud.reply(STORY), true, { stopSequences: ['stop'] }],
  ['blocked', () => scripted.cloud.block('hi'), true],
  ['broken off', () => scripted.cloud.reply(STORY, { breakAfter: 8 }), true],
  [
    'interrupted',
    () => scripted.cloud.reply(STORY, { when: isInterrupting }),
    true,
    { signal: interrupted.signal },
  ],
  ['refused with a status', () => scripted.cloud.fail(429), false],
])('a reply that is %s is counted if it costs money', async (_, script, isCounted, request) => {
  scripted.replaceServices();
  const provider_config = { openai: { model: 'gpt-6.2-sol' } };
  await updateConfig((config) => ({ ...config, provider: 'openai', provider_config }));
  await saveApiKey('sk-own');
  const llm = await buildLlmProvider();
  script();
  const messages = [{ role: 'user' as const, content: 'hi' }];
  await llm.call({ messages, maxTokens: 200, onTextDelta: () => {}, ...request }).catch(() => {});
  await drainScopedWrites();
  expect((await readUsageSummary()).tokensWeek > 0).toBe(isCounted);
});

test('an interrupted reply is estimated with as much from the cache as the one before', async () => {
  const uses: ModelResult['usage'][] = [];
  const answers = [
    async () => ({ usage: { input_tokens: 90, output_tokens: 9, cache_read_input_tokens: 80 } }),
    () => Promise.reject(new Error('broken off')),
  ];
  const provider = {
    kind: 'openai',
    model: 'gpt-6-luna',
    async call({ onTextDelta }: ModelRequest) {
      await onTextDelta?.('hey');
      return answers.shift()?.();
    },
  } as Partial<ModelProvider> as ModelProvider;
  const messages = [{ role: 'user' as const, content: 'hi '.repeat(100) }];
  const request = { system: 'Be kind.', messages, maxTokens: 200, onTextDelta: () => {} };
  for (const _ of [1, 2]) {
    await callMetered(provider, request, ({ usage }) => void uses.push(usage)).catch(() => {});
  }
  expect(uses[1]).toMatchObject({ cache_read_input_tokens: 80 });
  expect(uses[1]?.input_tokens).toBeLessThan(100);
});
