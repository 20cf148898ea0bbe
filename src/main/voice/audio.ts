import { readUpTo } from '../service/readUpTo';

/** Between two pieces of an answer. */
const STALL_MS = 10_000;
const MAX_REFUSAL_BYTES = 64 * 1024;
/** Half an hour of speech. */
const MAX_AUDIO_BYTES = 32 * 1024 * 1024;

/** Audio on its way; `ctrl` ends it. */
export interface Audio {
  body: AsyncIterable<Uint8Array>;
  ctrl: AbortController;
}

/** A service's no, in its own words. */
export interface Refusal {
  status: number;
  said: string;
}

/** Asks a speech service for audio, which must begin in time. Rejects when nobody answers. */
export async function requestAudio(
  url: string,
  headers: Record<string, string>,
  body: object,
  timeoutMs: number,
): Promise<Audio | Refusal> {
  const ctrl = new AbortController();
  const timer = setTimeout(() => ctrl.abort(new Error('timeout')), timeoutMs);
  try {
    const response = await fetch(url, {
      method: 'POST',
      headers: { 'content-type': 'application/json', ...headers },
      body: JSON.stringify(body),
      // The key in the headers is for the service alone.
      redirect: 'error',
      signal: ctrl.signal,
    });
    const { ok, status, body: answer } = response;
    if (ok && answer) return { body: answer, ctrl };
    return { status, said: await readText(answer) };
  } finally {
    clearTimeout(timer);
  }
}

const readText = async (body: AsyncIterable<Uint8Array> | null): Promise<string> =>
  (await readUpTo(body ?? [], MAX_REFUSAL_BYTES).catch(() => null))?.toString() ?? '';

/** The pieces as they arrive. When one stays away for too long, the request ends. */
export async function* piecesOf({ body, ctrl }: Audio): AsyncGenerator<Uint8Array> {
  const stall = setTimeout(() => ctrl.abort(), STALL_MS);
  let left = MAX_AUDIO_BYTES;
  try {
    for await (const piece of body) {
      stall.refresh();
      left -= piece.length;
      if (left < 0) throw new Error('the audio has no end');
      if (piece.length > 0) yield piece;
    }
  } finally {
    clearTimeout(stall);
  }
}

/** Never empty. */
export async function wholeClip(audio: Audio): Promise<Uint8Array> {
  const pieces: Uint8Array[] = [];
  for await (const piece of piecesOf(audio)) pieces.push(piece);
  if (pieces.length === 0) throw new Error('empty audio');
  // A small buffer would be part of a larger one, which would travel to the page with it.
  return new Uint8Array(Buffer.concat(pieces));
}
