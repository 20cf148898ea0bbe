/*
 * Checks which properties of an event survive cleaning, how long texts are cut, and which answers
 * about attribution become permanent properties of a person.
 */
import { expect, test } from 'vitest';
import { personPropsFor, sanitize, sanitizeDiagnostic } from './eventProps';

test('an event has only short plain values with plain names', () => {
  const long = 'x'.repeat(300);
  // Name fails for its capital, a-b for its hyphen and $set for its dollar sign, while list and
  // other fail for their values.
  const props = {
    step: long,
    ms: 1,
    none: null,
    Name: 1,
    'a-b': 1,
    $set: 'x',
    list: [1],
    other: {},
  };
  expect(sanitize(props)).toEqual({ step: long.slice(0, 200), ms: 1, none: null });
});

test('a diagnostic may have longer texts, without keys and folders', () => {
  // The message keeps its start, so only x's remain. The tail keeps its end: the redacted text has
  // 2127 characters, of which the last 2048 still hold 2021 x's and the whole ending.
  const said = `${'x'.repeat(2100)} Bearer abcdefgh in /home/ann/kez`;
  const { error_message, stderr_tail } = sanitizeDiagnostic({
    error_message: said,
    stderr_tail: said,
  });
  expect(error_message).toBe('x'.repeat(2048));
  expect(stderr_tail).toMatch(/^x+ Bearer \[redacted\] in ~\/kez$/);
});

test.each([
  ['onboarding_attribution', { source: 'friend' }, { attribution_source: 'friend' }],
  ['onboarding_attribution', { source: 'my aunt' }, undefined],
  [
    'onboarding_attribution_detail',
    { source: 'google_search', heard_from_detail: 'not_sure' },
    { attribution_detail: 'not_sure' },
  ],
  ['onboarding_attribution_detail', { source: 'reddit', heard_from_detail: 'x' }, undefined],
])('%s with %o sets the permanent properties %o', (event, props, forGood) => {
  expect(personPropsFor(event, props)).toEqual(forGood ? { $set_once: forGood } : {});
});
