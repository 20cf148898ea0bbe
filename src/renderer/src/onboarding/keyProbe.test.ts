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
])('if %s answers %s, the doubt about the key is: %s', (provider, refusal, doubt) => {
  expect(doubtAbout(provider, refusal)).toBe(doubt);
});

test.each<[ProviderKind, string]>([
  ['chatgpt', 'chatgpt_unsupported'],
  ['ollama', 'http_404'],
])('a failed test of %s, which needs no key, doesn’t mention one', (provider, error) => {
  expect(testFailureText(provider, error)).not.toContain('key');
  expect(testFailureText('openai', 'http_404')).toContain('key');
});

test('a failed test of Ollama says that it isn’t running', () => {
  expect(testFailureText('ollama', 'network')).toContain('Make sure Ollama is running');
});

test.each([
  ['llm_no_credit', 'Add some'],
  ['llm_model_missing', 'Try another model'],
  ['rate_limited', 'Try again in a minute'],
])(
  'the advice for %s doesn’t mention Playtime, which opens only after the first run',
  (error, advice) => {
    expect(testFailureText('openai', error)).toContain(advice);
    expect(testFailureText('openai', error)).not.toContain('Playtime');
  },
);
