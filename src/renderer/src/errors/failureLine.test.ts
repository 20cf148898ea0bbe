import { expect, test } from 'vitest';
import { chatFailureLine } from './failureLine';

// As the clients of the model services word them.
test.each([
  ['Request to api.example timed out after 30s', 'took too long'],
  ['OUT_OF_REACH: fetch failed', "can't reach the AI service"],
  ['OLLAMA_UNREACHABLE: no Ollama at 127.0.0.1 (connect timed out)', "can't reach Ollama"],
  ['401 invalid x-api-key (type: authentication_error)', "didn't accept your key"],
  ['PROVIDER_REGION_UNSUPPORTED[Qwen]: 403', 'Qwen does not support your region.'],
  ['openai API 429: insufficient_quota', 'has nothing left'],
  ['openai API 404: model_not_found', 'pick another one'],
  ['anthropic API 529: overloaded', 'try again in a minute'],
  ['openai API 500', 'try again in a moment'],
  ['ENOSPC: no space left on device, write', 'disk is full'],
])('%s: she says what to do', (message, line) => {
  expect(chatFailureLine(new Error(message))).toContain(line);
});
