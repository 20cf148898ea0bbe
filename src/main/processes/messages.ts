import type { Readable } from 'node:stream';
import { StringDecoder } from 'node:string_decoder';
import type { z } from 'zod';
import { parseText } from '#shared/json';

interface Options {
  /** Called with each line that isn't a valid message, so that the caller can log it. */
  refuse?: (line: string) => void;
  /** The maximum length of a line in characters. Longer unfinished lines are dropped. */
  maxLineLength?: number;
}

/**
 * Reads JSON messages from a process or socket, one per line. Calls `take` for those that fit the
 * schema.
 */
export function messages<T>(
  stream: Readable,
  schema: z.ZodType<T>,
  take: (message: T) => void,
  { refuse = () => {}, maxLineLength = Number.POSITIVE_INFINITY }: Options = {},
): void {
  const read = (line: string) => {
    const message = schema.safeParse(parseText(line));
    if (message.success) take(message.data);
    else if (line.trim()) refuse(line);
  };
  const decoder = new StringDecoder('utf8');
  let unfinishedLine = '';
  // Don't use Node's line reader: it also splits at characters that may occur inside JSON strings.
  stream.on('data', (chunk: Buffer) => {
    const text = decoder.write(chunk);
    const end = text.lastIndexOf('\n');
    if (end >= 0) {
      for (const line of (unfinishedLine + text.slice(0, end)).split('\n')) read(line);
      unfinishedLine = '';
    }
    unfinishedLine += text.slice(end + 1);
    if (unfinishedLine.length > maxLineLength) unfinishedLine = '';
  });
}
