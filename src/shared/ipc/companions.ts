import type { BrowsePage, BrowseQuery, CharacterOverview } from '../browse';
import type { Character } from '../character';
import type { ChatDraft, ChatMessage, ChatPreview } from '../chatMessage';
import type { ChatLine, ChatPush, ChatTurnResult } from '../chatTurn';
import type {
  CompanionGender,
  CreationProgress,
  CreationResult,
  ExpansionProgress,
  SaveOptions,
} from '../creation';
import type { FirstMoment } from '../firstMoment';
import type { KnowledgeEntry, KnowledgeEntryMeta, KnowledgePatch } from '../knowledge';
import type { HomeNextStep } from '../nextStep';
import type { PortraitRegeneration, PortraitState } from '../portraits';
import type { PrefQuestion, UserPreferences, UserPreferencesPatch } from '../preferences';
import type { RecoveryCandidate, RecoveryResult, RecoveryWindow } from '../recovery';
import { ask, type ById, push, request } from './entry';

/** `resetsAt`: when the next companion may be made, as ISO text. */
export type CreateQuota = { blocked: false; resetsAt: null } | { blocked: true; resetsAt: string };

export const chars = {
  list: ask<Character[]>().as('listCharacters'),
  get: request<ById<Character | null>>().as('getCharacter'),
  /**
   * Writes the persona out in full, then stores the companion; a public one is then published. A new
   * id is a creation, which the home slots and the day's quota limit.
   */
  save: request<(character: Character, options?: SaveOptions) => Character>().as('saveCharacter'),
  delete: request<ById<void>>().as('deleteCharacter'),
  resetMemory: request<ById<void>>().as('resetMemory'),
  /** Wipes what companions would still remember who were sent away, should they be invited again. */
  forgetDeparted: ask<void>(),
  /** Answers with the name of the portrait's file. */
  applyPortrait: request<(portrait: PictureUpload & { characterId: string }) => string>(),
  removePortrait: request<ById<void>>(),
  portraitVersions: request<ById<PortraitState>>(),
  portraitRegenerate: request<ById<PortraitRegeneration>>(),
  portraitSelect: request<(args: { characterId: string; file: string }) => PortraitState>(),
  overviewInfo: request<ById<CharacterOverview>>(),
  setShared: request<(args: { id: string; shared: boolean }) => void>(),
  /** The saved file's path; null when the user cancelled. */
  exportPortrait: request<ById<string | null>>(),
  checkCreateQuota: ask<CreateQuota>().as('checkCreateQuota'),
  /** Fetches a companion that is only in the cloud, and what has changed there. */
  openPrepare: request<ById<void>>(),
  /** A companion was new in the cloud or newer than here, or could be published at last. */
  arrived: push<{ characterId: string }>(),
  restoreDefault: request<ById<void>>(),
  addToLibrary: request<ById<void>>(),
  removeFromLibrary: request<ById<void>>(),
  /** `requestId` is the `expansionRequestId` of the save. */
  expansionProgress: push<ExpansionProgress & { requestId: string }>().as('onExpansionProgress'),
};

export const knowledge = {
  /** Reads a file's text, and stores nothing. */
  extract:
    request<(file: { name: string; bytesBase64: string }) => { title: string; content: string }>(),
  list: request<ById<KnowledgeEntryMeta[]>>(),
  read: request<(characterId: string, entryId: string) => KnowledgeEntry | null>(),
  add: request<
    (
      characterId: string,
      entry: { title: string; content: string; source?: 'upload' | 'text' },
    ) => KnowledgeEntryMeta
  >(),
  update:
    request<(characterId: string, entryId: string, patch: KnowledgePatch) => KnowledgeEntryMeta>(),
  delete: request<(characterId: string, entryId: string) => void>(),
  /** Makes one short text of them all, and answers with it. */
  compact: request<ById<KnowledgeEntryMeta>>(),
};

/** Makes a companion that nobody else has. */
export const gen = {
  start:
    request<(args: { requestId: string; gender: CompanionGender }) => CreationResult>().as(
      'generateUnique',
    ),
  progress: push<CreationProgress>(),
};

export const prefs = {
  get: ask<{ profile: UserPreferences | null; needed: boolean; missing: PrefQuestion[] }>(),
  save: request<(patch: UserPreferencesPatch) => void>(),
};

export const chat = {
  history: request<ById<ChatMessage[]>>(),
  historyBefore: request<(characterId: string, beforeId: string) => ChatMessage[]>().record(
    'characterId',
    'beforeId',
  ),
  send: request<(line: ChatLine) => ChatTurnResult>(),
  opened:
    request<
      (characterId: string, opts?: { firstMoment?: { primary: FirstMoment } }) => ChatMessage[]
    >(),
  /** By companion; one that has nothing to show is missing. */
  previews: ask<Record<string, ChatPreview>>(),
  /** By companion. */
  drafts: ask<Record<string, ChatDraft>>(),
  keepDrafts: request<(drafts: Record<string, ChatDraft>) => void>(),
  message: push<ChatPush>(),
};

export const home = {
  /** By companion; one that has nothing to pick up is missing. */
  nextSteps: request<(characterIds: string[]) => Record<string, HomeNextStep>>(),
  nextStepChanged: push<{ characterId: string }>(),
};

/** The user's own picture, and what others call the account; null without one. */
export interface UserProfile {
  profilePicture: string | null;
  preferredName: string;
  handle: string | null;
}

export interface PictureUpload {
  bytesBase64: string;
  format: 'png' | 'jpeg' | 'webp';
}

export const user = {
  getProfile: ask<UserProfile>(),
  /** Answers with the name that the settings have for the picture. */
  applyProfilePicture: request<(picture: PictureUpload) => string>(),
  removeProfilePicture: ask<void>(),
  applyBackground: request<(picture: PictureUpload) => string>(),
  removeBackground: ask<void>(),
};

export const browse = {
  list: request<(query: BrowseQuery) => BrowsePage>(),
};

export const recovery = {
  scan: ask<RecoveryCandidate[]>(),
  repair: request<(characterId: string, windows: RecoveryWindow[]) => RecoveryResult>(),
  /** Each key is a candidate's companion, ":" and its start. */
  dismiss: request<(keys: string[]) => void>(),
};
