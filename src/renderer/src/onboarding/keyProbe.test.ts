import { expect, test, vi } from 'vitest';
import type { ProviderKind } from '#shared/models';
import { doubtAbout, type KeyDoubt, testFailureText } from './keyProbe';

vi.mock('../link/kez', () => import('../link/testKez'));

test.each<[ProviderKind, string | undefined, KeyDoubt | null]>([
  ['anthropic', undefined, null],
  ['anthropic', 'unauthorized', 'rejected'],
  ['openai', 'no_api_key', 'rejected'],
  ['openai', 'region_unsupported', 'region'],
  ['openai', 'timeout', 'unreachable'],
  ['openai', 'http_429', null],
  ['openai', 'http_400', null],
  ['gemini', 'http_400', 'rejected'],
  ['ollama', 'unauthorized', 'unreachable'],
  ['ollama', 'region_unsupported', 'region'],
])('%s answers %s: %s', (provider, refusal, doubt) => {
  expect(doubtAbout(provider, refusal)).toBe(doubt);
});

test.each<[ProviderKind, string]>([
  ['chatgpt', 'chatgpt_unsupported'],
  ['ollama', 'http_404'],
])('whoever has no key for %s is sent to none', (provider, error) => {
  expect(testFailureText(provider, error)).not.toContain('key');
  expect(testFailureText('openai', 'http_404')).toContain('key');
});

test.each([
  ['llm_no_credit', 'Add some'],
  ['llm_model_missing', 'Try another model'],
  ['rate_limited', 'Try again in a minute'],
])('%s sends nobody to a screen that comes later', (error, advice) => {
  expect(testFailureText('openai', error)).toContain(advice);
  expect(testFailureText('openai', error)).not.toContain('Playtime');
});
