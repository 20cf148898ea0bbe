import { expect, test } from 'vitest';
import { classifyFailReason, setupErrorCode, setupStepProps } from './setupSteps';

test('a setup step reports only values from fixed lists', () => {
  expect(setupStepProps({ step: '/home/ann', outcome: 'odd', reason: 'because' })).toEqual({
    game: 'minecraft',
    step: 'unknown',
    outcome: 'start',
  });
  expect(
    setupStepProps({
      game: 'stardew',
      step: 'smapi_run',
      outcome: 'fail',
      store: 'my own',
      launchers: ['prism', 'x', 'vanilla', 'prism'],
      waitMs: 12.4,
    }),
  ).toEqual({
    game: 'stardew',
    step: 'smapi_run',
    outcome: 'fail',
    error_code: 'UNKNOWN',
    store: 'unknown',
    launchers: 'prism,vanilla',
    wait_ms: 12,
  });
});

test.each([
  ['SMAPI_NETWORK_FAILED: no answer', 'SMAPI_NETWORK_FAILED'],
  ['failed', 'UNKNOWN'],
  ['X', 'UNKNOWN'],
  ['NOT A CODE', 'UNKNOWN'],
])('the code of %j is %s', (text, code) => {
  expect(setupErrorCode(text)).toBe(code);
});

test.each([
  ['EBUSY: resource busy or locked', 'locked'],
  ['the server answered 503', 'network'],
  ['in 15030 ms', 'other'],
  ['Java was not found', 'java'],
  ['', 'other'],
])('the reason for the failure %j is "%s"', (message, reason) => {
  expect(classifyFailReason(message)).toBe(reason);
});
