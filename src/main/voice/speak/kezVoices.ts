import { codeOf } from '#shared/codedError';
import type { SpeechNotice } from '#shared/voice/speech';
import { loggerFor } from '../../service/log';
import { emitNotice } from './notices';
import { type PlainLine, synthesizeLocalClip } from './onDevice';

const log = loggerFor('kez/voice');

const PAUSE_MS = 600_000;

type Reason = Extract<SpeechNotice, { kind: 'kez-voices-fallback' }>['reason'];

const REASONS: Partial<Record<string, Reason>> = {
  VOICE_RATE_LIMITED: 'rate-limited',
  VOICE_NO_SESSION: 'no-session',
  VOICE_NOT_CONFIGURED: 'failed',
  VOICE_TTS_FAILED: 'failed',
};

let pausedUntil = 0;

/** Speaks a line on the device. Returns `null` if that fails. */
const tryLocalClip = (line: PlainLine): Promise<Uint8Array | null> =>
  synthesizeLocalClip(line).catch((error: Error) => {
    log.warn(`local TTS fallback unavailable: ${error.message}`);
    return null;
  });

/**
 * Speaks a line with the hosted voices. If they fail, the device speaks. After a usage limit, it
 * speaks at once for ten minutes.
 */
export async function withKezVoices<T>(
  line: PlainLine,
  ask: () => Promise<T>,
  deliver: (clip: Uint8Array) => T,
): Promise<T> {
  const onDevice = async (reason: Reason) => {
    if (reason === 'rate-limited') pausedUntil = Date.now() + PAUSE_MS;
    const clip = await tryLocalClip(line);
    const { characterId } = line;
    if (clip) emitNotice({ kind: 'kez-voices-fallback', characterId, reason });
    return clip;
  };
  const localClip = Date.now() < pausedUntil && (await onDevice('rate-limited'));
  if (localClip) return deliver(localClip);
  try {
    return await ask();
  } catch (error) {
    const reason = REASONS[codeOf(error) ?? ''];
    const clip = reason && (await onDevice(reason));
    if (clip) return deliver(clip);
    throw error;
  }
}
