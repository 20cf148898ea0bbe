import { expect, test } from 'vitest';
import { classifyChildError, meaningfulTail } from './crashClass';

test.each([
  ['[12:30:45.401] [bot] TypeError: x is undefined', 'BOT_CRASH'],
  ['[12:30:45.402] POST /v1/messages 401', 'INVALID_API_KEY'],
  ['HTTP 429', 'RATE_LIMITED'],
  ['port 14290', 'BOT_CRASH'],
  ['read ECONNRESET', 'LAN_NOT_OPEN'],
  ['Fabric says: this server has mods', 'MODDED_HOST_REJECTED'],
  ['a modern install', 'BOT_CRASH'],
])('the error "%s" is classified as %s', (text, code) => {
  expect(classifyChildError(text)).toBe(code);
});

test('errors that a bot survived aren’t reported as the cause of a crash', () => {
  const log =
    '[12:30:45.401] [mind] [warn] no answer: 401 invalid x-api-key\n[12:31:00.000] [web] begin\nfetch failed\n[12:31:00.000] [web] end\n';
  expect(meaningfulTail(log)).toBe('');
  expect(meaningfulTail(`${log}Error: no such farm\n    at land`)).toMatch(/^Error: no such farm/);
});

test('deprecation warnings aren’t reported as the cause of a crash', () => {
  const output =
    '(node:12) [DEP0040] DeprecationWarning: The `punycode` module is deprecated.\n(Use `node --trace-deprecation ...` to show where the warning was created)\n\n';
  expect(meaningfulTail(output)).toBe('');
  expect(meaningfulTail(`${output}no such farm\r\n`)).toBe('no such farm');
});
