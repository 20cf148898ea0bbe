import type { Heard } from '../voice/speech';
import type {
  FishChoice,
  LibraryAddition,
  LibraryLookup,
  LibraryStatus,
  OwnVoiceList,
  PoolVoice,
} from '../voice/voices';
import { ask, push, request } from './entry';

type SetKey = (args: { key: string | null }) => void;

export const voice = {
  tts: request(),
  ttsStream: request(),
  /** Samples at 16 kHz. */
  stt: request<(utterance: { pcm: Float32Array }) => Heard>(),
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
  list: ask<PoolVoice[]>().as('voiceListVoices'),
  ownList: request<(args?: { refresh?: boolean } | null) => OwnVoiceList>()
    .as('voiceListOwnVoices')
    .pack((args) => args ?? {}),
  ownPreview: request(),
  libraryLookup: request<(args: { input: string }) => LibraryLookup>(),
  libraryAdd: request<(args: { input: string }) => LibraryAddition>(),
  libraryStatus: request<(args: { voiceId: string }) => LibraryStatus>(),
  libraryPreview: request<(args: { voiceId: string }) => Uint8Array>(),
  sharedDefault:
    request<(args: { characterId: string; ownGender?: string }) => { voiceId: string }>(),
  preview: request(),
  previewAvailable: ask<boolean>(),
  elevenKeySet: request<SetKey>(),
  elevenKeyStatus: ask<{ present: boolean }>(),
  fishKeySet: request<SetKey>(),
  fishKeyStatus: ask<{ present: boolean }>(),
  fishTest: ask(),
  fishOverrideSet: request<(args: { characterId: string; input: string | null }) => FishChoice>(),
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
