import type { Readable } from 'node:stream';
import { StringDecoder } from 'node:string_decoder';
import type { z } from 'zod';
import { parseText } from '#shared/json';

interface Options {
  /** Hears of each line that isn't a message, to log it. */
  refuse?: (line: string) => void;
  /** A line may have so many characters; one that goes on past them is dropped. */
  longest?: number;
}

/** Reads JSON from a process or a socket, a message a line, and hands on what fits the schema. */
export function messages<T>(
  stream: Readable,
  schema: z.ZodType<T>,
  take: (message: T) => void,
  { refuse = () => {}, longest = Number.POSITIVE_INFINITY }: Options = {},
): void {
  const read = (line: string) => {
    const message = schema.safeParse(parseText(line));
    if (message.success) take(message.data);
    else if (line.trim()) refuse(line);
  };
  const decoder = new StringDecoder('utf8');
  let begun = '';
  // Not by Node's line reader, which also ends lines at characters that JSON has inside texts.
  stream.on('data', (chunk: Buffer) => {
    const text = decoder.write(chunk);
    const end = text.lastIndexOf('\n');
    if (end >= 0) {
      for (const line of (begun + text.slice(0, end)).split('\n')) read(line);
      begun = '';
    }
    begun += text.slice(end + 1);
    if (begun.length > longest) begun = '';
  });
}
