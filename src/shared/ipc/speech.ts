import { ask, push, request } from './entry';

export const voice = {
  tts: request(),
  ttsStream: request(),
  stt: request(),
  sttPrewarm: ask<void>(),
  callState: request().as('voiceCallSetActive'),
  greet: request<(characterId: string, peers?: string[] | null) => void>().pack(
    (characterId, peers) => ({ characterId, peers: peers ?? [] }),
  ),
  companionTurn: request(),
  idleNudge: request(),
  observe: request<(line: { characterId: string; from: string; text: string }) => void>(),
  overlaySet: request(),
  overlayGet: ask().as('voiceOverlayGetState'),
  list: ask().as('voiceListVoices'),
  ownList: request<(args?: { refresh?: boolean } | null) => unknown>()
    .as('voiceListOwnVoices')
    .pack((args) => args ?? {}),
  ownPreview: request(),
  libraryLookup: request(),
  libraryAdd: request(),
  libraryStatus: request(),
  libraryPreview: request(),
  sharedDefault: request(),
  preview: request(),
  previewAvailable: ask<boolean>(),
  elevenKeySet: request(),
  elevenKeyStatus: ask<{ present: boolean }>(),
  fishKeySet: request(),
  fishKeyStatus: ask<{ present: boolean }>(),
  fishTest: ask(),
  fishOverrideSet: request(),
  fishVoicePreview: request(),
  ttsChunk: push(),
  ttsNotice: push(),
  overlayState: push(),
  callEnded: push<{ characterId: string }>(),
};

export const speech = {
  packStatus: ask(),
  packDownload: request(),
  packRemove: request(),
  sttTranscribe: request(),
  packState: push(),
};
