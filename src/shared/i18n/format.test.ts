/*
 * Runs a table of templates through `formatMessage` and compares whole strings. Each row passes
 * plural resolution first and placeholder filling second, so a row can pin either step or their
 * order.
 */
import { expect, test } from 'vitest';
import { formatMessage, type MessageParams } from './format';
import type { UiLanguage } from './languages';

/**
 * Chinese has only the `other` category, so 1 gives "1 replies" there.
 */
const replies = '{n, plural, one {# reply} other {# replies}}';
/**
 * In Russian, whole numbers use the first three forms and fractions such as 1.5 use `other`, whose
 * distinct text shows which form was chosen.
 */
const entries =
  '{n, plural, one {# запись} few {# записи} many {# записей} other {# записи (др.)}}';

// Nested blocks resolve from the inside out: with m = 1 and n = 5, the inner `#` becomes 1 before
// the outer one becomes 5. An unclosed brace leaves the rest of the text as it is.
test.each<[UiLanguage, string, MessageParams | undefined, string]>([
  // Plural rules
  ['en', replies, { n: 1 }, '1 reply'],
  ['en', replies, { n: 0 }, '0 replies'],
  ['zh', replies, { n: 1 }, '1 replies'],
  ['ru', entries, { n: 21 }, '21 запись'],
  ['ru', entries, { n: 22 }, '22 записи'],
  ['ru', entries, { n: 11 }, '11 записей'],
  ['ru', entries, { n: 1.5 }, '1.5 записи (др.)'],
  ['pt-BR', '{n, plural, one {# vaga} other {# vagas}}', { n: 0 }, '0 vaga'],
  ['en', '{n, plural, =0 {none} other {#}}', { n: 0 }, 'none'],
  ['en', replies, { n: '3' }, '3 replies'],
  ['en', replies, {}, '# replies'],
  ['en', 'a{n, plural, one {x}}b', { n: 2 }, 'ab'],
  // Braces
  [
    'en',
    '{n, plural, one {{name}: #} other {{name}: {m, plural, one {# of} other {#s of}} #}}!',
    { n: 5, m: 1, name: 'Kez' },
    'Kez: 1 of 5!',
  ],
  [
    'en',
    'left {open and {n, plural, one {#} other {#}}',
    { n: 1 },
    'left {open and {n, plural, one {#} other {#}}',
  ],
  // Placeholders
  ['en', '{open}/{max} slots, {open} open', { open: 2 }, '2/{max} slots, 2 open'],
  ['en', 'Call {name}', { name: "$& {n} $'" }, "Call $& {n} $'"],
  ['en', replies, undefined, replies],
  ['zh', '给{name}发消息', { name: 'Mira' }, '给 Mira 发消息'],
  ['zh', '给{name}发消息', { name: 'Mira 2' }, '给 Mira 2 发消息'],
  ['zh', '给{name}发消息', { name: '米拉' }, '给米拉发消息'],
  ['zh', '{n}分钟', { n: 5 }, '5分钟'],
])('formats for the language %s: %s with %j', (language, template, params, message) => {
  expect(formatMessage(template, params, language)).toBe(message);
});
