import type { BrowsePage, BrowseQuery, CharacterOverview } from '../browse';
import type { Character } from '../character';
import type { ChatMessage, ChatPreview } from '../chatMessage';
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

/** `resetsAt` is when the next companion may be created, in ISO format. */
export type CreateQuota = { blocked: false; resetsAt: null } | { blocked: true; resetsAt: string };

export const chars = {
  list: ask<Character[]>().as('listCharacters'),
  get: request<ById<Character | null>>().as('getCharacter'),
  /**
   * Expands the persona and stores the companion, then publishes a public one. A new id creates a
   * companion, which the home slots and the daily limit restrict.
   */
  save: request<(character: Character, options?: SaveOptions) => Character>().as('saveCharacter'),
  delete: request<ById<void>>().as('deleteCharacter'),
  resetMemory: request<ById<void>>().as('resetMemory'),
  /** Deletes the memories of removed companions, which would return with them. */
  forgetDeparted: ask<void>(),
  /** Returns the name of the portrait's file. */
  applyPortrait: request<(portrait: PictureUpload & { characterId: string }) => string>(),
  removePortrait: request<ById<void>>(),
  portraitVersions: request<ById<PortraitState>>(),
  portraitRegenerate: request<ById<PortraitRegeneration>>(),
  portraitSelect: request<(args: { characterId: string; file: string }) => PortraitState>(),
  overviewInfo: request<ById<CharacterOverview>>(),
  setShared: request<(args: { id: string; shared: boolean }) => void>(),
  /** Returns the saved file's path; `null` if the user cancelled. */
  exportPortrait: request<ById<string | null>>(),
  checkCreateQuota: ask<CreateQuota>().as('checkCreateQuota'),
  /** Downloads a companion, or her changes, from the cloud if they are missing here. */
  openPrepare: request<ById<void>>(),
  /** A companion was downloaded or updated from the cloud, or published after a delay. */
  arrived: push<{ characterId: string }>(),
  /** Returns the names of companions who have left the World since the last call. */
  takeWithdrawn: ask<string[]>(),
  restoreDefault: request<ById<void>>(),
  addToLibrary: request<ById<void>>(),
  removeFromLibrary: request<ById<void>>(),
  /** `requestId` is the `expansionRequestId` of the save. */
  expansionProgress: push<ExpansionProgress & { requestId: string }>().as('onExpansionProgress'),
};

export const knowledge = {
  /** Returns a file's text, and stores nothing. */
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
  /** Combines all texts into one short text, and returns it. */
  compact: request<ById<KnowledgeEntryMeta>>(),
};

/** Generates a unique companion. */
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
  /** By companion. Those without one are missing. */
  previews: ask<Record<string, ChatPreview>>(),
  message: push<ChatPush>(),
};

/** What the user has typed, but not yet sent or saved. */
export const drafts = {
  /** Keys about a companion begin with her id. */
  list: ask<Record<string, unknown>>().as('listDrafts'),
  /** `null` deletes the draft. */
  keep: request<(key: string, draft: unknown) => void>().as('keepDraft'),
};

export const home = {
  /** By companion. Those without one are missing. */
  nextSteps: request<(characterIds: string[]) => Record<string, HomeNextStep>>(),
  nextStepChanged: push<{ characterId: string }>(),
};

/** The user's picture, and the account's public name; `null` if there is none. */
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
  /** The account has a newer name, from another computer. */
  nameChanged: push<{ name: string }>(),
  /** Returns the picture's name in the settings. */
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
  /** Each key is a candidate's companion id, ":" and its start. */
  dismiss: request<(keys: string[]) => void>(),
};
