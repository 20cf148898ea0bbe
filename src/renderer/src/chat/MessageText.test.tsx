import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import { MessageText } from './MessageText';

test.each([
  ['(see https://kez.example/a?b=1#c).', ['a', 'https://kez.example/a?b=1#c']],
  [
    '`<b>` and ```js\nhttps://kez.example\n```',
    ['code', '&lt;b&gt;', 'pre', 'https://kez.example'],
  ],
  ['javascript:alert(1) http://kez.example <i>', []],
  ['www.kez.example, **now** and *then*', ['a', 'www.kez.example', 'strong', 'now', 'em', 'then']],
  ['2 * 3 * 4 ** 5, a*b*c and f(**x, **y)', []],
])('formats %s', (text, parts) => {
  const markup = renderToStaticMarkup(<MessageText id="1" text={text} tabIndex={0} />);
  const found = [...markup.matchAll(/<(a|code|pre|strong|em)\b[^>]*>([^<]*)/g)];
  expect(found.flatMap(([, tag, content]) => [tag, content])).toEqual(parts);
});
