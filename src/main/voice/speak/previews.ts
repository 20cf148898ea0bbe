import type { Character } from '#shared/character';
import { type ChatLanguage, userChatLanguage } from '#shared/chatLanguage';
import { CodedError, codeOf } from '#shared/codedError';
import type { UserConfig } from '#shared/config';
import { clamp } from '#shared/numbers';
import { libraryVoiceOf, NO_VOICE_ID, storedVoicePickOf } from '#shared/voice/choice';
import { localTtsModel, speaksOnDevice } from '#shared/voice/engines';
import { isPoolVoiceId } from '#shared/voice/poolVoiceIds';
import type { VoicePreview } from '#shared/voice/speech';
import { getCharacter } from '../../companions/characters';
import {
  libraryVoiceStandInId,
  ownVoiceStandInId,
  previewVoiceIdFor,
  resolveVoiceId,
  voiceDisabled,
} from '../../companions/voice/assigned';
import { loadConfig } from '../../config/store';
import { hostedSession } from '../../hosted/hostedSession';
import { loggerFor } from '../../service/log';
import { synthesizeFish } from '../fish/client';
import { planFishVoice } from '../fish/voices';
import { resolveFishKey } from '../keys';
import {
  forgetLibraryRefusal,
  isKnownLibraryVoiceId,
  libraryVoiceRefused,
  rememberLibraryRefusal,
} from '../libraryVoices';
import { isOwnVoiceId } from '../ownVoices';
import { previewCacheKey, readCachedPreview, writeCachedPreview } from '../previewFiles';
import { resolveSpeakRoute, resolveTtsRoute } from '../routes';
import { asClip } from './delivery';
import { speakWithFish } from './fishLine';
import { synthesizeLocalClip } from './onDevice';
import { openSpeech } from './request';
import { speechTextFor } from './text';

const log = loggerFor('kez/voice');

const PREVIEW_LINES: Readonly<Record<ChatLanguage, string>> = {
  en: 'Hi, this is what I sound like.',
  zh: '嗨，这就是我的声音。',
  ja: 'やあ、これが私の声だよ。',
  ko: '안녕, 이게 내 목소리야.',
  fr: 'Salut, voici ma voix.',
  es: 'Hola, así es como sueno.',
  ru: 'Привет, вот так звучит мой голос.',
  pt: 'Oi, essa é a minha voz.',
  it: 'Ciao, questa è la mia voce.',
};

const failure = (detail: string) => new CodedError('VOICE_TTS_FAILED', detail);

/** Speaks a sample with a voice, or with the voice of a companion. */
export async function voicePreviewTts(args: VoicePreview): Promise<Uint8Array> {
  const config = await loadConfig().catch(() => undefined);
  const language = userChatLanguage(config ?? {});
  return speaksOnDevice(config)
    ? previewOnDevice(args, language, config)
    : previewOnline(args, language);
}

async function previewOnDevice(
  { voiceId = '', characterId = '' }: VoicePreview,
  language: ChatLanguage,
  config?: UserConfig,
): Promise<Uint8Array> {
  const character = characterId ? await getCharacter(characterId) : null;
  const speaker = character?.metadata.voiceId === NO_VOICE_ID ? null : character;
  const line = {
    characterId,
    language,
    config,
    text: speechTextFor(PREVIEW_LINES[language], language),
    voiceId: speaker ? await resolveVoiceId(speaker) : voiceId,
    genderHint: speaker ? storedVoicePickOf(speaker.metadata)?.gender : undefined,
  };
  if (localTtsModel(config) === 'fish') {
    const answer = await speakWithFish(line, asClip);
    if ('spoken' in answer) return answer.spoken;
    log.info(`Fish Audio sample failed (${answer.reason}), using the Fast voices`);
  }
  return synthesizeLocalClip(line);
}

async function previewOnline(
  { voiceId: requested, characterId, calmness }: VoicePreview,
  language: ChatLanguage,
): Promise<Uint8Array> {
  const character = !requested && characterId ? await getSpeaker(characterId) : null;
  const voiceId = requested ?? (character ? await usableVoiceId(character) : '');
  const isPool = isPoolVoiceId(voiceId);
  const isCompanionVoice =
    character?.metadata.voiceId === voiceId && libraryVoiceOf(character.metadata);
  const isLibrary =
    !isPool && (Boolean(isCompanionVoice) || (await isKnownLibraryVoiceId(voiceId)));
  const own = !isPool && !isLibrary;
  if (own && !(await isOwnVoiceId(voiceId))) throw failure('unknown voice');

  const text = PREVIEW_LINES[language];
  const isCalm = calmness !== undefined && Number.isFinite(calmness);
  const stability = isCalm ? clamp(calmness, 0, 1) : undefined;
  const tuning = isCalm ? `\n#pitch=1;calm=${stability}` : '';
  const file = previewCacheKey(voiceId, text + tuning);
  const cached = isLibrary && libraryVoiceRefused(voiceId) ? null : await readCachedPreview(file);
  if (cached) return cached;

  const { route } = await resolveTtsRoute({ own });
  try {
    const clip = await asClip.audio(
      await openSpeech(route, { voiceId, text, language, stability }),
    );
    if (isLibrary) forgetLibraryRefusal(voiceId);
    await writeCachedPreview(file, clip);
    return clip;
  } catch (error) {
    if (!isLibrary || codeOf(error) !== 'VOICE_LIBRARY_UNAVAILABLE') throw error;
    rememberLibraryRefusal(voiceId);
    if (!character) throw error;
    return previewOnline({ voiceId: libraryVoiceStandInId(character), calmness }, language);
  }
}

async function getSpeaker(id: string): Promise<Character> {
  const character = await getCharacter(id);
  if (!character) throw failure('unknown character');
  if (character.metadata.voiceId === NO_VOICE_ID) throw voiceDisabled();
  return character;
}

/** Returns the voice that the companion can currently speak with. */
async function usableVoiceId(character: Character): Promise<string> {
  const voiceId = previewVoiceIdFor(character);
  if (libraryVoiceOf(character.metadata) && voiceId === character.metadata.voiceId) {
    return libraryVoiceRefused(voiceId) ? libraryVoiceStandInId(character) : voiceId;
  }
  const isUsable = isPoolVoiceId(voiceId) || (await isOwnVoiceId(voiceId));
  return isUsable ? voiceId : ownVoiceStandInId(character);
}

/** Speaks a sample with the user's key, in a Fish Audio voice or the default one. */
export async function fishSampleTts(voiceId?: string): Promise<Uint8Array> {
  const key = await resolveFishKey();
  if (!key) throw new CodedError('FISH_NO_KEY', 'add your Fish Audio key first');
  const language = userChatLanguage(await loadConfig().catch(() => ({})));
  const text = speechTextFor(PREVIEW_LINES[language], language);
  const override = voiceId ? { id: voiceId, name: '' } : undefined;
  const voice = planFishVoice(override, 'female', language);
  return synthesizeFish(key, { text, language, voice });
}

/** Whether previews can be requested. */
export async function voicePreviewAvailable(): Promise<boolean> {
  const { kind } = await resolveSpeakRoute();
  return kind === 'proxy' ? (await hostedSession()) !== null : kind === 'direct';
}
