import { net } from 'electron';
import { LIBRARY_IMAGE_MAX_BYTES } from '#shared/faces/avatarLibrary';
import { avatarImageProblem, MAX_PORTRAIT_SIDE } from '../service/imageFacts';
import { logger } from '../service/log';
import { readUpTo } from '../service/readUpTo';
import { backendOrigin } from './hosted';

// Strangers put pictures into the cloud, and a few bytes can unfold into gigabytes. So each is
// measured by its header before it is shown or kept.

/** The World shows many portraits at a time. Those that the program makes are half as wide. */
const MAX_CARD_SIDE = 2048;
const TIMEOUT_MS = 30_000;

const refusal = (why: unknown) => new Error(`Could not fetch the art (${why}).`);

/** A picture as the cloud sent it; throws for one that this computer shouldn't have to unfold. */
export async function readPicture(
  body: AsyncIterable<Uint8Array> | Iterable<Uint8Array>,
  maxSide = MAX_CARD_SIDE,
): Promise<Buffer> {
  const bytes = await readUpTo(body, LIBRARY_IMAGE_MAX_BYTES);
  const problem = bytes ? avatarImageProblem(bytes, maxSide) : 'image_too_large';
  if (!bytes || problem) throw refusal(problem);
  return bytes;
}

/** Fetches a picture from the cloud, and from nowhere else: whoever made a companion names the address. */
export async function fetchPicture(address: string): Promise<Buffer> {
  if (!URL.canParse(address) || new URL(address).origin !== backendOrigin()) {
    throw refusal('not from the cloud');
  }
  // The shell's own way keeps what it has fetched, for as long as the cloud allows.
  const { ok, status, body } = await net.fetch(address, {
    redirect: 'error',
    signal: AbortSignal.timeout(TIMEOUT_MS),
  });
  if (!ok || !body) {
    void body?.cancel();
    throw refusal(status);
  }
  const isCard = new URL(address).pathname.includes('/portraits/');
  return readPicture(body, isCard ? MAX_CARD_SIDE : MAX_PORTRAIT_SIDE);
}

/** Answers a page with the picture that its address names. */
export async function servePicture({ searchParams }: URL): Promise<Response> {
  try {
    const address = searchParams.get('from') ?? '';
    return new Response(new Uint8Array(await fetchPicture(address)));
  } catch (error) {
    logger.info(`a picture is missing: ${(error as Error).message}`);
    return new Response('not found', { status: 404 });
  }
}
