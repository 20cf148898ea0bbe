import { StringDecoder } from 'node:string_decoder';

/** Collects a process's output. Returns a function that returns the end of it. */
export function keepEnd(output: NodeJS.ReadableStream | null, characters = 16_384): () => string {
  const decoder = new StringDecoder('utf8');
  let end = '';
  output?.on('data', (chunk: Buffer) => {
    end = (end + decoder.write(chunk)).slice(-characters);
  });
  return () => end;
}
