import type { ChatLanguage } from '../chatLanguage';

/** The downloads for speech on the device: voices, and a speech recogniser. */
export const SPEECH_PACK_IDS = ['tts-en', 'tts-kokoro', 'tts-zh', 'stt-sensevoice'] as const;

export type SpeechPackId = (typeof SPEECH_PACK_IDS)[number];

/** The languages that each pack speaks or understands. */
const PACK_LANGUAGES: Readonly<Record<SpeechPackId, readonly ChatLanguage[]>> = {
  'tts-en': ['en'],
  'tts-kokoro': ['en', 'es', 'fr', 'it'],
  'tts-zh': ['zh'],
  'stt-sensevoice': ['zh', 'en', 'ja', 'ko'],
};

export const packKnows = (packId: SpeechPackId, language: string): boolean =>
  PACK_LANGUAGES[packId].some((known) => known === language);

/** Returns the smallest pack with voices for a language; `undefined` if none has any. */
export const voicePackFor = (language: string) =>
  (['tts-zh', 'tts-en', 'tts-kokoro'] as const).find((packId) => packKnows(packId, language));

export interface PackState {
  state: 'absent' | 'downloading' | 'ready';
  /** A whole number up to 100, during the download. */
  pct?: number;
  /** The size of the whole download. */
  bytes: number;
}

export type PackStates = Record<SpeechPackId, PackState>;

interface SpeechPack {
  /** The archive's name, and its release in the sherpa-onnx project. */
  asset: string;
  release: 'tts-models' | 'asr-models';
  /** Its exact size. */
  archiveBytes: number;
  /** The folder that it unpacks into. */
  dirName: string;
  /** The files without which the pack counts as missing. */
  requiredFiles: readonly string[];
}

const pack = (dirName: string, archiveBytes: number, requiredFiles: string[]): SpeechPack => ({
  asset: `${dirName}.tar.bz2`,
  release: 'tts-models',
  archiveBytes,
  dirName,
  requiredFiles,
});

export const SPEECH_PACKS: Record<SpeechPackId, SpeechPack> = {
  'tts-en': pack('vits-piper-en_US-libritts_r-medium', 82_038_311, [
    'en_US-libritts_r-medium.onnx',
    'tokens.txt',
    'espeak-ng-data/phontab',
  ]),
  'tts-kokoro': pack('kokoro-int8-multi-lang-v1_0', 132_353_410, [
    'model.int8.onnx',
    'voices.bin',
    'tokens.txt',
    'LICENSE',
    'espeak-ng-data/phontab',
    'espeak-ng-data/en_dict',
    'espeak-ng-data/es_dict',
    'espeak-ng-data/fr_dict',
    'espeak-ng-data/it_dict',
    'espeak-ng-data/lang/gmw/en-US',
    'espeak-ng-data/lang/roa/es',
    'espeak-ng-data/lang/roa/fr',
    'espeak-ng-data/lang/roa/it',
  ]),
  'tts-zh': pack('vits-icefall-zh-aishell3', 31_559_701, [
    'model.onnx',
    'lexicon.txt',
    'tokens.txt',
  ]),
  'stt-sensevoice': {
    ...pack('sherpa-onnx-sense-voice-zh-en-ja-ko-yue-int8-2025-09-09', 165_783_878, [
      'model.int8.onnx',
      'tokens.txt',
    ]),
    release: 'asr-models',
  },
};
