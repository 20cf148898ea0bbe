import type { ChatLanguage } from '#shared/chatLanguage';
import { CodedError, codeOf } from '#shared/codedError';
import type { UserConfig } from '#shared/config';
import { localTtsModel } from '#shared/voice/engines';
import { loggerFor } from '../../service/log';
import {
  FAST_PACKS,
  type FastPack,
  fastVoicesSpeak,
  LOCAL_VOICE_SPEC,
  localVoiceFor,
  pickLocalVoice,
  synthesizeLocal,
} from '../device/fastVoices';
import type { Sound } from '../device/jobs';
import { pickKokoroVoice, releaseKokoroEngines, synthesizeKokoro } from '../device/kokoro';
import type { SpokenGender } from '../fish/voices';
import { packMissingError, packReady } from '../packs/packs';
import { encodeWav } from '../wav';
import { detectSpokenLanguage, ttsLanguageForText } from './language';
import { emitNotice } from './notices';
import { voiceGenderFor } from './plainVoice';

/** A line for services that only know a female and a male voice. */
export interface PlainLine {
  characterId: string;
  /** The text as it should be read aloud. */
  text: string;
  /** The language of the text. */
  language: ChatLanguage;
  /** The companion's own voice, for which another one speaks. */
  voiceId: string;
  genderHint?: string;
  config?: UserConfig;
}

/** No voice on the device speaks the language, or only Kokoro's, which the user hasn't chosen. */
const UNSPOKEN = 'VOICE_LANGUAGE_UNSPOKEN';
const NEEDS_KOKORO = 'VOICE_LANGUAGE_NEEDS_KOKORO';

/** Neither English nor Chinese voices can read these scripts. */
const OWN_SCRIPT: ReadonlySet<ChatLanguage> = new Set(['ja', 'ko', 'ru']);

export const isLanguageTrouble = (error: unknown): boolean =>
  [UNSPOKEN, NEEDS_KOKORO].includes(codeOf(error) ?? '');

/** Speaks a line on the device and returns it as WAV. */
export async function synthesizeLocalClip(line: PlainLine): Promise<Uint8Array> {
  const written = ttsLanguageForText(line.text, line.language);
  const language = OWN_SCRIPT.has(written)
    ? written
    : detectSpokenLanguage(line.text, line.language);
  const gender = voiceGenderFor(line.voiceId, line.genderHint);
  const sound = await speak(line, gender, language);
  return encodeWav(sound.samples, sound.sampleRate);
}

async function speak(
  { text, characterId, config }: PlainLine,
  gender: SpokenGender,
  language: ChatLanguage,
): Promise<Sound> {
  const isKokoro = localTtsModel(config) === 'kokoro';
  const kokoro = pickKokoroVoice(gender, language);
  if (!isKokoro) releaseKokoroEngines('model switched');
  if (!fastVoicesSpeak(language)) {
    if (isKokoro && kokoro) return synthesizeKokoro(text, kokoro);
    throw new CodedError(kokoro ? NEEDS_KOKORO : UNSPOKEN, language);
  }
  const spoken =
    isKokoro && kokoro ? await synthesizeKokoro(text, kokoro).catch(kokoroFailure) : undefined;
  if (typeof spoken === 'object') return spoken;

  const ready: FastPack[] = [];
  for (const pack of FAST_PACKS) if (await packReady(pack)) ready.push(pack);
  const pick = pickLocalVoice(gender, language, ready);
  if (!pick) {
    const { pack } = LOCAL_VOICE_SPEC[localVoiceFor(gender, language)];
    throw packMissingError(spoken === 'pack-missing' ? 'tts-kokoro' : pack);
  }
  const { voice, missingPreferredPack: missingPackId } = pick;
  const spokenPackId = LOCAL_VOICE_SPEC[voice].pack;
  if (spoken) emitNotice({ kind: 'kokoro-fallback', characterId, reason: spoken });
  else if (missingPackId) {
    emitNotice({ kind: 'substitute-pack', characterId, missingPackId, spokenPackId });
  }
  return synthesizeLocal(text, voice);
}

/** Returns why the Fast voices replace Kokoro's. */
function kokoroFailure(error: Error): 'pack-missing' | 'failed' {
  loggerFor('kez/voice').info(`Kokoro unavailable, using the Fast voices: ${error.message}`);
  return codeOf(error) === 'VOICE_PACK_MISSING' ? 'pack-missing' : 'failed';
}
