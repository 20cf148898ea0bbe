/**
 * Yields what follows each "data:" in a streamed answer. Every service sends one line per event,
 * but some don't separate their events as they should.
 */
export async function* eventData(body: ReadableStream<Uint8Array>): AsyncGenerator<string> {
  let unfinished = '';
  for await (const text of body.pipeThrough(new TextDecoderStream())) {
    unfinished += text;
    if (!text.includes('\n')) continue;
    const lines = unfinished.split('\n');
    unfinished = lines.pop() ?? '';
    yield* lines.flatMap(dataIn);
  }
  yield* dataIn(unfinished);
}

function dataIn(line: string): string[] {
  const text = line.trim();
  return text.startsWith('data:') ? [text.slice('data:'.length).trim()] : [];
}
