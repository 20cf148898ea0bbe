import { expect, test } from 'vitest';
import { surfaceErrorClass } from '../telemetry/errorClass';
import { classifyResponsesError } from './chatgpt/responsesError';
import { isDeclined, ProviderRefusal } from './refusal';

test.each([
  [429, 'insufficient_quota: You exceeded your current quota', 'insufficient_quota'],
  [400, "This model's maximum context length is 8192 tokens", 'context_length'],
  [400, 'llama2 does not support tools', 'tools_unsupported'],
  [404, '{"type":"not_found_error","message":"model: claude-x"}', 'model_not_found'],
  [400, 'thinking: adaptive is not supported', 'model_not_found'],
  [500, 'model requires more system memory', 'out_of_memory'],
  [529, 'Overloaded', 'overloaded'],
  [403, 'Request not allowed', 'region_unsupported'],
  [400, 'User location is not supported for the API use.', 'region_unsupported'],
  [400, '{"code":"DataInspectionFailed","message":"Inappropriate content."}', 'flagged'],
  [400, 'Your request was rejected as a result of our safety system.', 'flagged'],
  [401, 'invalid x-api-key', undefined],
])('%i %s: the message contains only a short reason', (status, said, reason) => {
  const refusal = new ProviderRefusal('openai', status, said);
  expect(refusal.message).toMatch(`: openai API ${status}${reason ? `: ${reason}` : ''}`);
  expect(refusal.message).not.toContain(said);
});

test.each([
  [429, 'insufficient_quota', 'payment_required'],
  [400, 'prompt is too long', 'context_length'],
  [400, 'does not support tools', 'tools_unsupported'],
  [404, 'model_not_found', 'model_not_found'],
  [500, 'out of memory', 'out_of_memory'],
  [401, '', 'auth'],
])('%i %s: tracked as %s', (status, said, name) => {
  expect(surfaceErrorClass(new ProviderRefusal('openai', status, said))).toBe(name);
});

test('what OpenAI declines is recognised in a stream too, where errors have no status', () => {
  const said = JSON.stringify({
    error: { code: 'invalid_prompt', message: 'Invalid prompt: your prompt was flagged' },
  });
  expect(isDeclined(new ProviderRefusal('openai', undefined, said))).toBe(true);
  expect(isDeclined(classifyResponsesError(said))).toBe(true);
});
