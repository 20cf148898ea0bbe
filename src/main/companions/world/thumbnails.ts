import { currentSession } from '../../hosted/client';
import { hostedApiUrl } from '../../hosted/hosted';
import { logger } from '../../service/log';
import { request } from '../../service/request';

const THUMB_TIMEOUT_MS = 30_000;

/** The running requests, and whether the portrait has changed during each. */
const running = new Map<string, { again: boolean; work: Promise<void> }>();

/** Requests a thumbnail of a public portrait from the hosted service. Never rejects. */
export function requestPortraitThumb(id: string): Promise<void> {
  const request = running.get(id);
  if (request) {
    request.again = true;
    return request.work;
  }
  const newRequest = { again: false, work: Promise.resolve() };
  running.set(id, newRequest);
  newRequest.work = (async () => {
    do {
      newRequest.again = false;
      await callThumbRoute(id);
    } while (newRequest.again);
    running.delete(id);
  })();
  return newRequest.work;
}

async function callThumbRoute(id: string): Promise<void> {
  try {
    const session = await currentSession();
    if (!session) return;
    const { ok, status, json } = await request(
      `${hostedApiUrl()}/portraits/v1/${encodeURIComponent(id)}/thumb`,
      { method: 'POST', accessToken: session.accessToken, timeoutMs: THUMB_TIMEOUT_MS },
    );
    if (!ok) {
      logger.warn(`portrait thumb ${id}: HTTP ${status}`);
      return;
    }
    const { state, reason = 'unknown' } = (json ?? {}) as { state?: string; reason?: string };
    if (state !== 'ready') logger.info(`portrait thumb ${id}: skipped (${reason})`);
  } catch (error) {
    logger.warn(`portrait thumb ${id}: ${(error as Error).message}`);
  }
}
