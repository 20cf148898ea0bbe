import { expect, test } from 'vitest';
import { chatFailureLine } from './failureLine';

test.each([
  ['OUT_OF_REACH: fetch failed', "can't reach the AI service"],
  ['OLLAMA_UNREACHABLE: no Ollama at 127.0.0.1 (connect timed out)', "can't reach Ollama"],
  ['PROVIDER_REGION_UNSUPPORTED[Qwen]: 403', 'Qwen does not support your region.'],
  ['INVALID_API_KEY: openai API 401', "didn't accept your key"],
  ['a failure without a code', 'try again in a moment'],
  ['ENOSPC: no space left on device, write', 'disk is full'],
])('for %s, the companion says what to do', (message, line) => {
  expect(chatFailureLine(new Error(message))).toContain(line);
});
