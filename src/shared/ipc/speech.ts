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
  /** `pcm` has a sample rate of 16 kHz. */
  stt: request<(utterance: { pcm: Float32Array }) => SpeechResult>(),
  sttPrewarm: ask<void>(),
  callState: request<(report: CallReport) => void>().as('voiceCallSetActive'),
  /** Resolves once the companion has said her first words. Each sentence is pushed before. */
  greet: request<(characterId: string, peers?: string[] | null) => SpokenTurn>().pack(
    (characterId, peers) => ({ characterId, peers: peers ?? [] }),
  ),
  companionTurn: request<(line: CompanionLine) => SpokenTurn>(),
  idleNudge: request<(silence: Silence) => SpokenTurn>(),
  cutOff: request<(cut: CutOff) => void>(),
  /** Reports who would be interrupted if the call ended now. */
  unheard: request<(cuts: CutOff[]) => void>(),
  observe: request<(line: { characterId: string; from: string; text: string }) => void>(),
  /**
   * Returns for how long the user has used neither mouse nor keyboard, in any program, nor played
   * with a companion.
   */
  inputRestedMs: ask<number>(),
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
  /** Resolves once the pack can be used. */
  packDownload: request<(args: { packId: SpeechPackId }) => void>(),
  packRemove: request<(args: { packId: SpeechPackId }) => void>(),
  /** Recognises speech on the device. `sampleRate` may be 8 to 48 kHz. */
  sttTranscribe:
    request<
      (sound: { pcm: Float32Array; sampleRate: number }) => { text: string; language?: string }
    >(),
  packState: push<{ packs: PackStates }>(),
};
