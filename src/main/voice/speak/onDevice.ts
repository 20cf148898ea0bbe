import type { ChatLanguage } from '#shared/chatLanguage';
import type { UserConfig } from '#shared/config';
import { localTtsModel } from '#shared/voice/engines';
import { packMissingError } from '../packs/packs';
import { detectSpokenLanguage } from './language';

/** A line for voices that are told apart by their gender alone. */
export interface PlainLine {
  characterId: string;
  /** As it is to be read aloud. */
  text: string;
  /** What the line is written in. */
  language: ChatLanguage;
  /** Her voice, in whose place another speaks. */
  voiceId: string;
  genderHint?: string;
  config?: UserConfig;
}

/** A line spoken on the device, as WAV. No speech packs can be had yet, so it always lacks one. */
export async function synthesizeLocalClip(line: PlainLine): Promise<Uint8Array> {
  if (localTtsModel(line.config) === 'kokoro') throw packMissingError('tts-kokoro');
  const isChinese = detectSpokenLanguage(line.text, line.language) === 'zh';
  throw packMissingError(isChinese ? 'tts-zh' : 'tts-en');
}
