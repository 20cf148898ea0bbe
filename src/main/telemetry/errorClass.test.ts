/*
 * Checks that thrown values of many shapes get the expected class: errors with a status, a nested
 * code or only a message, as well as plain strings and undefined.
 */
import { expect, test } from 'vitest';
import { surfaceErrorClass } from './errorClass';

const error = (message: string, more: object = {}) => Object.assign(new Error(message), more);

// Several rows fix the order of the checks: a 404 that names a model is model_not_found rather
// than not_found, and a TypeError saying "fetch failed" is network rather than internal_error.
test.each([
  [error('x', { cause: { code: 'econnrefused' } }), 'connection_refused'],
  [error('x', { errors: [{ code: 'ENOTFOUND' }] }), 'network'],
  [error('overloaded', { status: 503 }), 'rate_limited'],
  [error('openai API 418: no'), 'bad_request'],
  [error('on port 54012'), 'unknown'],
  [error('LLM_TIMEOUT: too late'), 'timeout'],
  [error('model "x" not found', { status: 404 }), 'model_not_found'],
  [error('invalid x-api-key', { status: 400 }), 'auth'],
  [error('self signed certificate'), 'tls'],
  [new TypeError('fetch failed'), 'network'],
  ['read ECONNRESET', 'network'],
  [new TypeError('x is not a function'), 'internal_error'],
  ['429 slow down', 'rate_limited'],
  [undefined, 'unknown'],
])('%s is of the class "%s"', (thrown, name) => {
  expect(surfaceErrorClass(thrown)).toBe(name);
});
