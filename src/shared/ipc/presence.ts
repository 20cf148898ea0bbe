import type { Corner } from '../calls';
import type { KezlinkHostStatus } from '../entrance/hostStatus';
import type { AnimaCutout, AnimaShownKind, AnimaStatus, AnimaTrigger } from '../faces/anima';
import type { LibraryResult, LibraryView } from '../faces/avatarLibrary';
import type { FaceCue, FacepackInfo, FacepackManifest } from '../faces/pack';
import type { AvatarManifest, AvatarModelFile } from '../faces/storedAvatar';
import type { RoomPack, RoomPayload } from '../rooms/pack';
import type { OfferVia, RoomEditorRequest, StageAnswer, StageRequest } from '../rooms/stage';
import type { RoomState } from '../rooms/state';
import type { EditorSync, TogetherEvent } from '../rooms/together';
import { ask, type ById, push, request, send, signal } from './entry';

export const avatarLibrary = {
  /** `sync` first updates the library from this device. `fresh` ignores the cache. */
  list: request<
    (characterId: string, opts?: { sync?: boolean; fresh?: boolean } | null) => LibraryView
  >().pack((characterId, opts) => ({
    characterId,
    sync: opts?.sync === true,
    fresh: opts?.fresh === true,
  })),
  addImage: request<
    (characterId: string, bytes: Uint8Array, name: string | null) => LibraryResult
  >().record('characterId', 'bytes', 'name'),
  /** Also uses the model for the companion on this device. */
  addModel: request<(characterId: string, zip: Uint8Array) => LibraryResult>().record(
    'characterId',
    'zip',
  ),
  setFlags: request<
    (
      characterId: string,
      avatarId: string,
      flags: { is_public?: boolean; is_default?: boolean },
    ) => LibraryResult
  >().pack((characterId, avatarId, flags) => ({ characterId, avatarId, ...flags })),
  remove: request<(characterId: string, avatarId: string) => LibraryResult>().record(
    'characterId',
    'avatarId',
  ),
  /** Chooses the avatar for this user only. `null` shows the owner's choice. */
  pick: request<(characterId: string, avatarId: string | null) => LibraryResult>().record(
    'characterId',
    'avatarId',
  ),
  changed: push<{ characterId: string; view: LibraryView }>().as('onAvatarLibrary'),
};

type Drag = { phase: 'start' | 'move' | 'end'; dx?: number; dy?: number };

export const avatar = {
  import: request<(characterId: string, zipBytes: Uint8Array) => AvatarManifest>(),
  download: request<ById<AvatarManifest>>(),
  get: request<ById<AvatarManifest | null>>(),
  remove: request<ById<void>>(),
  modelFiles: request<ById<AvatarModelFile[]>>(),
  setAccessory: request<
    (characterId: string, name: string, on: boolean) => AvatarManifest | null
  >().record('characterId', 'name', 'on'),
  /** How wide the speaking companion's mouth is open, from 0 to 1. */
  overlayLevel: request<(characterId: string, level: number) => void>().record('id', 'level'),
  overlayInteractive: request<(interactive: boolean) => void>(),
  overlayResize:
    request<
      (args: { size: number; width?: number; anchor: Corner | 'center'; commit?: boolean }) => void
    >(),
  overlayMove: request<(drag: Drag) => void>(),
  overlayCamera:
    request<(args: { id: string; zoom: number; x: number; y: number; commit?: boolean }) => void>(),
  overlayEditing: request<(editing: boolean) => void>(),
  overlayMute: ask<void>().as('avatarOverlayMuteToggle'),
  overlayInterrupt: ask<void>(),
  overlayStopSharing: ask<void>(),
  overlayCaptions: ask<boolean>().as('avatarOverlayCaptionsToggle'),
  captionResize:
    request<(args: { width: number; height: number; anchor: Corner; commit?: boolean }) => void>(),
  captionMove: request<(drag: Drag) => void>(),
  captionFont: request<(step: 1 | -1) => number>(),
  captionGet: ask<{ editing: boolean; fontSize: number }>(),
  manifestState: push<{ characterId: string; manifest: AvatarManifest | null }>().as(
    'onAvatarManifest',
  ),
  overlayLevelState: push<{ id: string; level: number }>().as('onAvatarOverlayLevel'),
  overlayCursorState: push<{ x: number; y: number }>().as('onAvatarOverlayCursor'),
  overlayPointerState: push<{ inside: boolean; x: number; y: number }>().as(
    'onAvatarOverlayPointer',
  ),
  muteRequest: signal(),
  interruptRequest: signal(),
  stopSharingRequest: signal(),
  captionEditState: push<boolean>(),
};

export const facepack = {
  info: ask<FacepackInfo>(),
  manifest: request<(packId: string) => FacepackManifest | null>(),
  file: request<(packId: string, path: string) => Uint8Array | null>().record('id', 'path'),
  /** Returns the id of a companion's face pack. */
  forCharacter: request<ById<string | null>>(),
  /** Returns whether it has opened. Only development runs have a preview. */
  openPreview: ask<boolean>(),
  cue: push<FaceCue>().as('onFaceCue'),
};

export interface OpenAtLoginState {
  supported: boolean;
  enabled: boolean;
  /** Whether the user still has to allow it in the system's settings. */
  needsApproval: boolean;
  decided: boolean;
}

export interface KezlinkAvailability {
  /** Whether this computer can show rooms on the desktop. */
  supported: boolean;
  reason?: 'platform' | 'addon';
  enabled: boolean;
  /** Whether packs come from a developer's folder. */
  dev: boolean;
}

export interface HostStartOptions {
  /** Whether this is the companion's first room. */
  firstRoom?: boolean;
  /** Set if the companion appears at the end of the introductory film. */
  entrance?: 'first_link';
}

/** The companion's room, and the companion on the desktop. */
export const kezlink = {
  devInfo: ask<{ enabled: boolean; packsDir: string | null }>(),
  packs: ask<RoomPack[]>(),
  roomGet: request<ById<RoomPayload>>(),
  roomSet: request<(characterId: string, state: RoomState) => RoomPayload>().record(
    'characterId',
    'state',
  ),
  openPreview: ask<boolean>(),
  /** Moves a companion onto the desktop. She replaces the current one. */
  hostStart: request<(characterId: string, opts?: HostStartOptions) => KezlinkHostStatus>(),
  /** Removes the companion from the desktop. */
  hostStop: request<(opts?: { reason?: 'link_failed' } | null) => KezlinkHostStatus>().pack(
    (opts) => opts ?? null,
  ),
  hostStatus: ask<KezlinkHostStatus>(),
  /** Sets whether the companion says lines there by herself. */
  setIdleLines: request<(on: boolean) => boolean>(),
  availability: ask<KezlinkAvailability>(),
  /** Moves the main window over the desktop, or back. */
  stage: request<(request: StageRequest) => StageAnswer>(),
  /** Makes the companion offer to decorate the room together. */
  offer: request<(characterId: string, via: OfferVia) => { shown: boolean }>().record(
    'characterId',
    'via',
  ),
  /**
   * Starts to prepare the companion's face pack for the room. Returns the current state at once.
   */
  animaPrepare: request<(characterId: string, trigger: AnimaTrigger) => AnimaStatus>().record(
    'characterId',
    'trigger',
  ),
  animaStatus: request<ById<AnimaStatus>>(),
  animaCutout: request<ById<AnimaCutout | null>>(),
  loginItemGet: ask<OpenAtLoginState>(),
  loginItemSet: request<
    (enabled: boolean, surface: 'setup' | 'settings') => OpenAtLoginState
  >().record('enabled', 'surface'),
  /** The id of the companion whose room was saved. */
  roomChanged: push<string>(),
  hostStatusChanged: push<KezlinkHostStatus>().as('onKezlinkHostStatus'),
  /** The id of the companion who was clicked on the desktop. */
  openChat: push<string>(),
  availabilityChanged: push<KezlinkAvailability>().as('onKezlinkAvailability'),
  openRoomEditor: push<RoomEditorRequest>(),
  animaChanged: push<AnimaStatus>().as('onKezlinkAnima'),
  editorEvent: push<TogetherEvent>(),
  animaShown: send<(characterId: string, kind: AnimaShownKind) => void>().record(
    'characterId',
    'kind',
  ),
  voice: send<(characterId: string, speaking: boolean) => void>().pack((characterId, speaking) => ({
    characterId,
    speaking: speaking === true,
  })),
  /** Reports that the room editor opens or closes. Each session has its own token. */
  editorSession: send<
    (phase: 'open' | 'close', token: string, characterId: string) => void
  >().record('phase', 'token', 'characterId'),
  /** Sends the current room of the editor. */
  editorSync: send<(sync: EditorSync) => void>(),
};
