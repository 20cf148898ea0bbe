import { net } from 'electron';
import { LIBRARY_IMAGE_MAX_BYTES } from '#shared/faces/avatarLibrary';
import { FAILURE_TEXTS, failureText } from '#shared/failureTexts';
import { avatarImageProblem, MAX_PORTRAIT_SIDE } from '../service/imageFacts';
import { logger } from '../service/log';
import { readUpTo } from '../service/readUpTo';
import { backendOrigin } from './hosted';

// Anyone can upload pictures to the cloud, and a small file can unpack to gigabytes. So the size in
// the header is checked before a picture is shown or stored.

/** The World shows many portraits at once. The program's own portraits are half as wide. */
const MAX_CARD_SIDE = 2048;
/** The longest wait for the next part. Many pictures at once may take minutes. */
const MAX_SILENCE_MS = 30_000;

const refusal = (why: string | number = 'empty') =>
  new Error(failureText(FAILURE_TEXTS.noPicture, { why }));

/** Returns a picture from the cloud. Throws if it is too large to decode safely. */
export async function readPicture(
  body: AsyncIterable<Uint8Array> | Iterable<Uint8Array>,
  maxSide = MAX_CARD_SIDE,
): Promise<Buffer> {
  const bytes = await readUpTo(body, LIBRARY_IMAGE_MAX_BYTES);
  const problem = bytes ? avatarImageProblem(bytes, maxSide) : 'image_too_large';
  if (!bytes || problem) throw refusal(problem);
  return bytes;
}

/**
 * Fetches a picture. Only addresses in the cloud are allowed, because users can set the address.
 */
export async function fetchPicture(address: string): Promise<Buffer> {
  if (!URL.canParse(address) || new URL(address).origin !== backendOrigin()) {
    throw refusal('not from the cloud');
  }
  const silence = new AbortController();
  const timer = setTimeout(() => silence.abort(), MAX_SILENCE_MS);
  try {
    // The shell's `fetch` caches pictures for as long as the cloud allows.
    const { ok, status, body } = await net.fetch(address, {
      redirect: 'error',
      signal: silence.signal,
    });
    if (!ok || !body) {
      void body?.cancel();
      throw refusal(status);
    }
    const parts = async function* () {
      for await (const part of body) {
        timer.refresh();
        yield part;
      }
    };
    const isCard = new URL(address).pathname.includes('/portraits/');
    return await readPicture(parts(), isCard ? MAX_CARD_SIDE : MAX_PORTRAIT_SIDE);
  } finally {
    clearTimeout(timer);
  }
}

/** Returns the picture for a page's request. Its address is in `from`. */
export async function servePicture({ searchParams }: URL): Promise<Response> {
  try {
    const address = searchParams.get('from') ?? '';
    return new Response(new Uint8Array(await fetchPicture(address)));
  } catch (error) {
    logger.info(`a picture is missing: ${(error as Error).message}`);
    return new Response('not found', { status: 404 });
  }
}
