import { LRUCache } from 'lru-cache';
import { z } from 'zod';
import { CodedError } from '#shared/codedError';
import { isWellFormedVoiceId, libraryVoiceOf } from '#shared/voice/choice';
import {
  LIBRARY_REFUSALS,
  type LibraryAddition,
  type LibraryLookup,
  type LibraryRefusal,
  type LibraryStatus,
  type LibraryVoice,
} from '#shared/voice/voices';
import { listCharacters } from '../companions/characters';
import { hostedApiUrl } from '../hosted/hosted';
import { hostedSession } from '../hosted/hostedSession';
import { request } from '../service/request';
import { isAllowedPreviewUrl } from './previewAddress';
import { fetchPreview } from './previewFiles';
import { optionalText } from './texts';

const IN_USE_MAX = 200;

const VoiceSchema = z.object({
  voice_id: z.string().refine(isWellFormedVoiceId),
  name: optionalText(120).pipe(z.string()),
  gender: optionalText(20),
  age: optionalText(40),
  accent: optionalText(60),
  description: optionalText(400),
  preview_url: optionalText(2048),
});

const AnswerSchema = z.union([
  z.object({ ok: z.literal(true), voice: VoiceSchema, already: z.boolean().catch(false) }),
  z.object({ ok: z.literal(false), reason: z.enum(LIBRARY_REFUSALS) }),
]);

const StatusSchema = z.object({
  status: z.string(),
  name: optionalText(120),
  gender: optionalText(20),
});

/** Voices that the hosted service has refused. They aren't tried again for ten minutes. */
const refused = new LRUCache<string, true>({ max: 200, ttl: 600_000 });
export const libraryVoiceRefused = (voiceId: string) => refused.has(voiceId);
export const rememberLibraryRefusal = (voiceId: string) => void refused.set(voiceId, true);
export const forgetLibraryRefusal = (voiceId: string) => void refused.delete(voiceId);

/** Preview addresses of the voices that were looked up; empty if a voice has none. */
const previews = new LRUCache<string, string>({ max: 200 });

const refusal = (reason: LibraryRefusal['reason']): LibraryRefusal => ({ ok: false, reason });

/** Looks up a voice of the public library by link or id. */
export async function lookupLibraryVoice(input: string): Promise<LibraryLookup> {
  if (!input.trim()) return refusal('invalid_input');
  const answer = await requestVoice('lookup', { input: input.trim() });
  return answer.ok ? { ok: true, voice: answer.voice } : answer;
}

/** Adds a voice of the public library to the hosted service, so that companions can use it. */
export async function addLibraryVoice(input: string): Promise<LibraryAddition> {
  if (!input.trim()) return refusal('invalid_input');
  const ids = new Set((await companionsWithLibraryVoice()).map(({ metadata }) => metadata.voiceId));
  const in_use = [...ids].slice(0, IN_USE_MAX);
  const answer = await requestVoice('add', { input: input.trim(), in_use });
  if (answer.ok) forgetLibraryRefusal(answer.voice.voiceId);
  return answer;
}

/** Asks whether the hosted service can still use a voice. */
export async function libraryVoiceStatus(voiceId: string): Promise<LibraryStatus> {
  if (!isWellFormedVoiceId(voiceId)) return { status: 'unknown' };
  const answer = await callProxy(encodeURIComponent(voiceId));
  const { data } = StatusSchema.safeParse('json' in answer && answer.json);
  if (!data) return { status: 'error' };
  const { status, name, gender } = data;
  if (status === 'pool') return { status };
  if (status !== 'active' && status !== 'removed') return { status: 'unknown' };
  if (status === 'removed') rememberLibraryRefusal(voiceId);
  else forgetLibraryRefusal(voiceId);
  return { status, name: name ?? '', gender };
}

export async function libraryVoicePreviewBytes(voiceId: string): Promise<Uint8Array> {
  const url = previews.get(voiceId);
  if (!url) throw new CodedError('VOICE_TTS_FAILED', 'no preview for this voice');
  return fetchPreview(url).catch((error: Error) => {
    throw new CodedError('VOICE_TTS_FAILED', error.message, { cause: error });
  });
}

/** Whether this is a library voice that was looked up, or that a companion uses. */
export async function isKnownLibraryVoiceId(voiceId: string): Promise<boolean> {
  if (!isWellFormedVoiceId(voiceId)) return false;
  if (previews.has(voiceId)) return true;
  return (await companionsWithLibraryVoice()).some(({ metadata }) => metadata.voiceId === voiceId);
}

const companionsWithLibraryVoice = async () =>
  (await listCharacters().catch(() => [])).filter(({ metadata }) => libraryVoiceOf(metadata));

async function requestVoice(route: 'lookup' | 'add', body: object): Promise<LibraryAddition> {
  const answer = await callProxy(route, body);
  if ('reason' in answer) return refusal(answer.reason);
  const { data } = AnswerSchema.safeParse(answer.json);
  if (!data) return refusal('unavailable');
  return data.ok ? { ok: true, voice: toLibraryVoice(data.voice), already: data.already } : data;
}

function toLibraryVoice({
  voice_id,
  preview_url,
  ...details
}: z.output<typeof VoiceSchema>): LibraryVoice {
  const preview = preview_url && isAllowedPreviewUrl(preview_url) ? preview_url : '';
  previews.set(voice_id, preview);
  return { voiceId: voice_id, ...details, hasPreview: preview !== '' };
}

type ProxyResult = { json: unknown } | { reason: LibraryRefusal['reason'] };

const REASONS: Partial<Record<number, LibraryRefusal['reason']>> = {
  401: 'no_session',
  429: 'rate_limited',
};

async function callProxy(path: string, body?: object): Promise<ProxyResult> {
  const session = await hostedSession().catch(() => null);
  if (!session) return { reason: 'no_session' };
  try {
    const { accessToken } = session;
    const url = `${hostedApiUrl()}/tts/library-voice/${path}`;
    const { status, json } = await request(url, { accessToken, body });
    return status === 200 ? { json } : { reason: REASONS[status] ?? 'unavailable' };
  } catch {
    return { reason: 'unavailable' };
  }
}
