import { PassThrough } from 'node:stream';
import { expect, test } from 'vitest';
import { z } from 'zod';
import { messages } from './messages';

test('reads one message per line, however the data is split, and skips invalid lines', async () => {
  const stream = new PassThrough();
  const taken: unknown[] = [];
  const refused: string[] = [];
  const Line = z.object({ text: z.string() });
  const options = { refuse: (line: string) => refused.push(line), maxLineLength: 40 };
  messages(stream, Line, ({ text }) => taken.push(text), options);

  const whole = Buffer.from('{"text":"größe\u2028"}\n\n{"text":1}\noops\n{"text":"b"}\r\n{"te');
  for (const byte of whole) stream.write(Buffer.of(byte));
  stream.write('xt":"c"}\n');
  stream.write(`{"text":"${'long'.repeat(10)}`);
  stream.write('er"}\n{"text":"d"}\n');
  stream.end();
  await new Promise((resolve) => stream.on('end', resolve));

  expect(taken).toEqual(['größe\u2028', 'b', 'c', 'd']);
  expect(refused).toEqual(['{"text":1}', 'oops', 'er"}']);
});
