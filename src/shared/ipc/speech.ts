import type {
  CallReport,
  CompanionLine,
  CutOff,
  OverlayState,
  ShownOverlay,
  Silence,
  SpokenTurn,
} from '../calls';
import type { PackStates, SpeechPackId } from '../voice/packs';
import type {
  SpeechChunk,
  SpeechNotice,
  SpeechResult,
  SpokenLine,
  VoicePreview,
} from '../voice/speech';
import type {
  FishChoice,
  FishSample,
  LibraryAddition,
  LibraryLookup,
  LibraryStatus,
  OwnVoiceList,
  PoolVoice,
} from '../voice/voices';
import { ask, push, request } from './entry';

type SetKey = (args: { key: string | null }) => void;

export const voice = {
  tts: request<(line: SpokenLine) => Uint8Array>(),
  ttsStream: request<(line: SpokenLine) => { streamId: string }>(),
  /** Samples at 16 kHz. */
  stt: request<(utterance: { pcm: Float32Array }) => SpeechResult>(),
  sttPrewarm: ask<void>(),
  callState: request<(report: CallReport) => void>().as('voiceCallSetActive'),
  /** Answers once her first words are said; each comes as a push before. */
  greet: request<(characterId: string, peers?: string[] | null) => SpokenTurn>().pack(
    (characterId, peers) => ({ characterId, peers: peers ?? [] }),
  ),
  companionTurn: request<(line: CompanionLine) => SpokenTurn>(),
  idleNudge: request<(silence: Silence) => SpokenTurn>(),
  cutOff: request<(cut: CutOff) => void>(),
  /** Everybody who would be cut off if the call ended now. */
  unheard: request<(cuts: CutOff[]) => void>(),
  observe: request<(line: { characterId: string; from: string; text: string }) => void>(),
  overlaySet: request<(state: OverlayState) => void>(),
  overlayGet: ask<ShownOverlay | null>().as('voiceOverlayGetState'),
  list: ask<PoolVoice[]>().as('voiceListVoices'),
  ownList: request<(args?: { refresh?: boolean } | null) => OwnVoiceList>()
    .as('voiceListOwnVoices')
    .pack((args) => args ?? {}),
  ownPreview: request<(args: { voiceId: string }) => Uint8Array>(),
  libraryLookup: request<(args: { input: string }) => LibraryLookup>(),
  libraryAdd: request<(args: { input: string }) => LibraryAddition>(),
  libraryStatus: request<(args: { voiceId: string }) => LibraryStatus>(),
  libraryPreview: request<(args: { voiceId: string }) => Uint8Array>(),
  sharedDefault:
    request<(args: { characterId: string; ownGender?: string }) => { voiceId: string }>(),
  preview: request<(args: VoicePreview) => Uint8Array>(),
  previewAvailable: ask<boolean>(),
  elevenKeySet: request<SetKey>(),
  elevenKeyStatus: ask<{ present: boolean }>(),
  fishKeySet: request<SetKey>(),
  fishKeyStatus: ask<{ present: boolean }>(),
  fishTest: ask<FishSample>(),
  fishOverrideSet: request<(args: { characterId: string; input: string | null }) => FishChoice>(),
  fishVoicePreview: request<(args: { voiceId: string }) => FishSample>(),
  ttsChunk: push<SpeechChunk>(),
  ttsNotice: push<SpeechNotice>(),
  overlayState: push<ShownOverlay>(),
  callEnded: push<{ characterId: string }>(),
};

export const speech = {
  packStatus: ask<{ packs: PackStates }>(),
  /** Answers once the pack can be used. */
  packDownload: request<(args: { packId: SpeechPackId }) => void>(),
  packRemove: request<(args: { packId: SpeechPackId }) => void>(),
  /** Samples at any rate from 8 to 48 kHz, understood on the device. */
  sttTranscribe:
    request<
      (sound: { pcm: Float32Array; sampleRate: number }) => { text: string; language?: string }
    >(),
  /** Where the page's own recogniser is downloaded from, the best place first. */
  recogniserHubs: ask<string[]>(),
  packState: push<{ packs: PackStates }>(),
};
