const PREVIEW_LANGUAGES = ['en', 'zh', 'ja', 'ko', 'fr', 'es'];

export const PITCH_DEFAULT = 1;
export const CALMNESS_DEFAULT = 0.5;

/** How a voice is tuned. Missing values are the defaults. */
export interface VoiceParams {
  pitch?: number;
  /** From 0 to 1. */
  calmness?: number;
}

export const normalizeVoiceParams = ({ pitch, calmness }: VoiceParams): VoiceParams => ({
  ...(pitch !== undefined && pitch !== PITCH_DEFAULT && { pitch }),
  ...(calmness !== undefined && calmness !== CALMNESS_DEFAULT && { calmness }),
});

/** Returns the path of the clip in which a voice introduces itself. */
export const assetPathFor = (voiceId: string, lang: string): string =>
  `./voice-previews/${voiceId}-${PREVIEW_LANGUAGES.includes(lang) ? lang : 'en'}.mp3`;

/** Returns a clip's type. Voices on the device produce WAV, hosted ones MP3. */
export const clipMimeType = (bytes: Uint8Array): 'audio/wav' | 'audio/mpeg' =>
  String.fromCharCode(...bytes.subarray(0, 4)) === 'RIFF' ? 'audio/wav' : 'audio/mpeg';
