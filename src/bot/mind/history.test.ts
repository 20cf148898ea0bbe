import { expect, test } from 'vitest';
import type { ContentBlock } from '../../main/models/types';
import { History } from './history';

const text = (text: string): ContentBlock => ({ type: 'text', text });

test('the history sent to the model only grows at its end, until its older half is shortened', () => {
  const history = new History();
  const line = (n: number) => `Sam: line ${n} of a long evening, on which we build and build`;
  let kept = '';
  let folds = 0;
  for (let n = 0; n < 2000; n++) {
    const id = `${n}`;
    const result: ContentBlock = { type: 'tool_result', tool_use_id: `${n - 1}`, content: 'begun' };
    const asked = n > 0 ? [result, text(line(n))] : [text(line(n))];
    const messages = history.with(asked, 'NOW');
    const sent = JSON.stringify(messages.slice(0, -1));
    expect(sent.length).toBeLessThan(100_000);
    expect(messages[0]?.content[0]).toMatchObject({ type: 'text' });
    if (!sent.startsWith(kept.slice(0, -1))) folds++;
    kept = sent;
    const answered: ContentBlock[] = [{ type: 'tool_use', id, name: 'dig', input: {} }];
    history.add({ asked, answered, gist: [line(n)] });
  }
  expect(folds).toBeGreaterThan(1);
  expect(folds).toBeLessThan(20);
  expect(kept).toContain('[Before this, in short:]');
});

test('a picture is sent to the model only once', () => {
  const history = new History();
  const source = { type: 'base64' as const, media_type: 'image/jpeg' as const, data: 'abc' };
  const seen: ContentBlock = {
    type: 'tool_result',
    tool_use_id: '1',
    content: [
      { type: 'text', text: 'a frog' },
      { type: 'image', source },
    ],
  };
  expect(JSON.stringify(history.with([seen], ''))).toContain('abc');
  history.add({ asked: [seen], answered: [text('aw')], gist: [] });
  expect(JSON.stringify(history.with([text('hm')], ''))).toMatch(/a frog(?!.*abc)/);
});
