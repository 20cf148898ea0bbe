import { z } from 'zod';
import { codeOf } from '#shared/codedError';
import type { AnimaFailure, AnimaStage, AnimaTrigger } from '#shared/faces/anima';
import { type ProxyAnswer, proxyJson } from '../../hosted/proxyJson';
import { pause } from '../../service/pause';
import { capture } from '../../telemetry/analytics';
import type { FaceSource } from './faceSource';

const POLL_MAX_MS = 25 * 60_000;
const BUSY_WAIT_MS = 60_000;
/** The service may use the old portrait for a while, so ask again after these times. */
const PORTRAIT_RECHECK_MS = [90_000, 240_000];

/** Returns how long to wait after this many polls. */
export const pollDelay = (polls: number): number =>
  polls < 30 ? 4000 : polls < 40 ? 15_000 : 45_000;

const FileSchema = z.object({ sha256: z.string(), url: z.string() }).optional().catch(undefined);
const AnswerSchema = z.object({
  state: z.string(),
  created: z.boolean().optional().catch(undefined),
  portrait_hash: z.string().nullable().default(null).catch(null),
  reason: z.string().optional().catch(undefined),
  pack: FileSchema,
  cutout: FileSchema,
});
export type FaceAnswer = z.infer<typeof AnswerSchema>;

/** How an order for a face ended. */
export interface Outcome {
  stage: AnimaStage;
  failure?: AnimaFailure;
  /** Whether the face to show has changed or is gone. */
  isNew?: boolean;
}

/** An order for a companion's face, and how far it is. */
export interface Order {
  characterId: string;
  trigger: AnimaTrigger;
  source: FaceSource;
  startedAt: number;
  /** Aborts when the face isn't needed any more. */
  signal: AbortSignal;
  /** The service's name for the previous portrait, if that has changed. */
  oldPortrait?: string | null;
  /** Whether the service had to draw the face first. */
  waited?: boolean;
  onStage: (stage: AnimaStage) => void;
}

const recorded = new Set<string>();

/** Records an event for analytics, once per run for each key. */
export function noteOnce(key: string, props: Record<string, unknown>): void {
  if (recorded.has(key)) return;
  recorded.add(key);
  capture('kezlink_anima', props);
}

export const note = (order: Order, key: string, phase: string, more: object = {}) =>
  noteOnce(key, { phase, trigger: order.trigger, ...more });

/** Asks the service for a face until it has decided or the time is over. */
export async function orderFace(order: Order): Promise<FaceAnswer | Outcome> {
  const { characterId: id, signal, startedAt } = order;
  let polls = 0;
  let rechecks = 0;
  let isOrdered = false;
  for (;;) {
    const isInTime = Date.now() - startedAt < POLL_MAX_MS;
    let reply: ProxyAnswer | undefined;
    try {
      reply = await (isOrdered ? pollStatus(order) : request(order));
    } catch (error) {
      signal.throwIfAborted();
      if (codeOf(error) === 'PROXY_NO_SESSION') {
        note(order, `skipped|signed_out|${id}`, 'skipped', { reason: 'signed_out' });
        return { stage: 'unavailable' };
      }
      if (!isOrdered || !isInTime) {
        note(order, `failed|network|${id}`, 'failed', { reason: 'network' });
        return { stage: 'failed', failure: 'network' };
      }
    }
    signal.throwIfAborted();
    if (!reply || (reply.status === 429 && isInTime)) {
      await pause(reply ? BUSY_WAIT_MS : pollDelay(polls++), signal);
      continue;
    }
    const { success, data: answer } = AnswerSchema.safeParse(reply.body);
    if (reply.status !== 200 || !success) return refusalOutcome(order, reply.status);
    if (!isOrdered) {
      isOrdered = true;
      const { state, created } = answer;
      note(order, `requested|${id}|${order.trigger}`, 'requested', { state, created });
    }
    if (answer.state === 'queued' || answer.state === 'running') {
      order.waited = true;
      if (!isInTime) {
        note(order, `failed|timeout|${id}`, 'failed', { reason: 'poll_timeout' });
        return { stage: 'failed', failure: 'timeout' };
      }
      order.onStage(answer.state);
      await pause(pollDelay(polls++), signal);
      continue;
    }
    const recheck = PORTRAIT_RECHECK_MS[rechecks];
    const isOutdated = Boolean(order.oldPortrait) && order.oldPortrait === answer.portrait_hash;
    if (!isOutdated || recheck === undefined) return answer;
    rechecks++;
    await pause(recheck, signal);
  }
}

const request = ({ characterId, source: { avatarId } }: Order) =>
  proxyJson('POST', '/anima/v1/request', {
    character_id: characterId,
    ...(avatarId && { avatar_id: avatarId }),
  });

const pollStatus = ({ characterId, source: { avatarId } }: Order) =>
  proxyJson(
    'GET',
    `/anima/v1/status/${encodeURIComponent(characterId)}${
      avatarId ? `?avatar_id=${encodeURIComponent(avatarId)}` : ''
    }`,
  );

function refusalOutcome(order: Order, status: number): Outcome {
  const reason = { 401: 'auth', 403: 'forbidden', 404: 'not_found' }[status] ?? `http_${status}`;
  const isClosed = status === 403 || status === 404;
  const phase = isClosed ? 'unavailable' : 'failed';
  note(order, `${phase}|${reason}|${order.characterId}`, phase, { reason });
  if (isClosed) return { stage: 'unavailable' };
  return { stage: 'failed', failure: status === 401 ? 'auth' : 'http' };
}
