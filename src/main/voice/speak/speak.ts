import type { Character } from '#shared/character';
import { CodedError } from '#shared/codedError';
import { NO_VOICE_ID, storedVoicePickOf } from '#shared/voice/choice';
import { cloudVoiceProvider, localTtsModel, speaksOnDevice } from '#shared/voice/engines';
import type { SpeechChunk, SpokenLine } from '#shared/voice/speech';
import { voiceStabilityFor } from '#shared/voice/voicePitch';
import type { FishFailure } from '#shared/voice/voices';
import { getCharacter } from '../../companions/characters';
import { companionLanguageFor } from '../../companions/chatLanguage';
import { resolveVoiceId, voiceDisabled } from '../../companions/voice/assigned';
import { loadConfig } from '../../config/store';
import { loggerFor } from '../../service/log';
import { capture } from '../../telemetry/analytics';
import { ttsContextFor } from './context';
import { asClip, asStream, type Delivery } from './delivery';
import { MAX_TTS_CHARS, speakWithFish } from './fishLine';
import { recordSpeechResult } from './heard';
import { withKezVoices } from './kezVoices';
import { ttsLanguageForText } from './language';
import { emitNotice } from './notices';
import { isLanguageTrouble, type PlainLine, synthesizeLocalClip } from './onDevice';
import { planAfter, planSpeech, type SpeechPlan } from './plan';
import { openSpeech } from './request';
import { speechTextFor } from './text';

const log = loggerFor('kez/voice');

interface Line extends PlainLine {
  character: Character;
  /** The companion's previous line, as it was read aloud. */
  previous: string;
  more?: boolean;
}

/** Speaks a companion's line and returns it as one clip, in MP3 or WAV. */
export const voiceTts = (args: SpokenLine): Promise<Uint8Array> => speakLine(args, asClip);

/**
 * Speaks a companion's line. Resolves once the audio has begun. `sink` may receive chunks before
 * that.
 */
export const voiceTtsStream = (
  args: SpokenLine,
  sink: (chunk: SpeechChunk) => void,
): Promise<{ streamId: string }> => speakLine(args, asStream(sink));

async function speakLine<T>(args: SpokenLine, delivery: Delivery<T>): Promise<T> {
  const line = await prepare(args);
  return recordSpeechResult(line.characterId, speakPrepared(line, delivery));
}

async function speakPrepared<T>(line: Line, delivery: Delivery<T>): Promise<T> {
  const { config } = line;
  if (config?.ai_backend_kind === 'cloud-proxy' && cloudVoiceProvider(config) === 'fish') {
    const answer = await speakWithFish(line, delivery);
    reportFishOnCloud(line, delivery.stage, answer);
    if ('spoken' in answer) return answer.spoken;
  }
  return speaksOnDevice(config) ? speakLocally(line, delivery) : speakOnline(line, delivery);
}

async function prepare({ characterId, text, prev = '', more }: SpokenLine): Promise<Line> {
  const [character, config] = await Promise.all([
    getCharacter(characterId),
    loadConfig().catch(() => undefined),
  ]);
  if (!character) throw new CodedError('VOICE_TTS_FAILED', 'character not found');
  if (character.metadata.voiceId === NO_VOICE_ID) throw voiceDisabled();
  const language = ttsLanguageForText(text, companionLanguageFor(character, config ?? {}).language);
  const spoken = speechTextFor(text, language);
  if (!spoken) throw new CodedError('VOICE_TTS_FAILED', 'empty text');
  return {
    character,
    characterId,
    config,
    language,
    more,
    text: spoken,
    previous: speechTextFor(prev, language),
    voiceId: await resolveVoiceId(character),
    genderHint: storedVoicePickOf(character.metadata)?.gender,
  };
}

async function speakLocally<T>(line: Line, delivery: Delivery<T>): Promise<T> {
  if (localTtsModel(line.config) !== 'fish') return delivery.clip(await synthesizeLocalClip(line));
  const answer = await speakWithFish(line, delivery);
  if ('spoken' in answer) return answer.spoken;
  const clip = await synthesizeLocalClip(line);
  const { characterId } = line;
  emitNotice({ kind: 'fish-fallback', characterId, reason: answer.reason });
  log.info(`Fish Audio unavailable (${answer.reason}), using the Fast voices`);
  return delivery.clip(clip);
}

async function speakOnline<T>(line: Line, delivery: Delivery<T>): Promise<T> {
  const plan = await planSpeech(line.character, line.voiceId);
  const { route } = plan;
  if (route.kind === 'unconfigured') {
    const clip = await synthesizeLocalClip(line).catch((error: Error) => {
      // The page would suggest to download a voice, but none speaks this language.
      if (isLanguageTrouble(error)) throw error;
      log.warn(`local TTS fallback unavailable: ${error.message}`);
    });
    if (clip) return delivery.clip(clip);
  }
  const ask = () => askWithStandIn(plan, line, delivery);
  const isKezVoices = route.kind === 'proxy' && route.kezVoices;
  return isKezVoices ? withKezVoices(line, ask, delivery.clip) : ask();
}

async function askWithStandIn<T>(plan: SpeechPlan, line: Line, delivery: Delivery<T>): Promise<T> {
  try {
    return await requestSpeech(plan, line, delivery);
  } catch (error) {
    const other = planAfter(error, plan, line.character);
    if (!other) throw error;
    return requestSpeech(other, line, delivery);
  }
}

async function requestSpeech<T>(
  { route, speakId }: SpeechPlan,
  { character, text: whole, language, previous, more }: Line,
  delivery: Delivery<T>,
): Promise<T> {
  const text = route.kind === 'direct' ? whole : whole.slice(0, MAX_TTS_CHARS);
  const audio = await openSpeech(route, {
    voiceId: speakId,
    text,
    language,
    stability: voiceStabilityFor(character),
    context: ttsContextFor(text, language, previous, more),
  });
  return delivery.audio(audio);
}

/** Events that were already captured since the start. */
const captured = new Set<string>();

function reportFishOnCloud(
  { characterId }: Line,
  stage: 'clip' | 'stream',
  answer: { spoken: unknown } | { reason: FishFailure },
): void {
  const trackOnce = (key: string, track: () => void) => {
    if (!captured.has(key)) track();
    captured.add(key);
  };
  if ('spoken' in answer) {
    trackOnce('spoke', () => capture('voice_fish_cloud_spoke', { stage }));
    return;
  }
  const { reason } = answer;
  emitNotice({ kind: 'fish-cloud-fallback', characterId, reason });
  log.info(`Fish Audio unavailable (${reason}) on cloud, using Kez voices`);
  trackOnce(`${stage}:${reason}`, () => capture('voice_fish_cloud_failed', { reason, stage }));
}
