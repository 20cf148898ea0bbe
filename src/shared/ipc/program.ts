import type {
  PermissionKind,
  PermissionResume,
  PermissionStatus,
  ShareScreenResume,
} from '../permissions';
import { ask, push, request, send, signal } from './entry';

/** Secrets that the system leaves in plain text. */
type StartupWarnings = { keychainFallbackPlaintext: boolean; sessionFallbackPlaintext: boolean };

/** What keeps the user from something of theirs, by the files concerned. */
export interface FileTroubles {
  /** Settings that can't be read. */
  settings?: string;
  /** Settings that were damaged, and are the defaults again where nothing was left. */
  lostSettings?: string;
  /** Companions that can't be read. */
  companions: string[];
}

/** Another account's profile is open; `restored` when its sign-in only came back from an earlier run. */
export interface ScopeChange {
  scope: string;
  reason: 'sign-in' | 'sign-out' | 'switch';
  restored?: true;
}

/** A page of the product's site that the main window shows once, over everything. */
export interface StartupPopup {
  id: string;
  url: string;
  /** Whom the popup doesn't concern. */
  skipIf?: 'chatgpt-connected';
  /** In pixels, and given only together. */
  width?: number;
  height?: number;
}

/** Addresses that the product's web site has for its users. */
export interface Site {
  terms: string;
  privacy: string;
  /** What the terms say about copyright. */
  copyright: string;
  /** The mail address for whoever reports an infringement. */
  copyrightAgent: string;
}

/** A new version that the user may have, or leave. */
export interface OfferedUpdate {
  level: 'optional';
  latestVersion: string;
  currentVersion: string;
  /** Where it can be had by hand. */
  downloadUrl?: string;
  changelog?: string;
}

/** A version that only waits for a restart; a forced one restarts the program in a moment. */
export interface ReadyUpdate {
  version: string;
  forced: boolean;
  /** The next quit installs it, whether the user asked for it or not. */
  onRestart?: true;
}

/** What the version that runs since the last start has brought. */
export interface WhatsNew {
  version: string;
  changelog: string;
  /** The user has read it before they chose the update. */
  brief?: true;
}

/** What a link in a popup can make the program do. */
export type PopupAction = 'chatgpt-plan';

export const app = {
  warnings: ask<StartupWarnings>().as('getStartupWarnings'),
  fileTroubles: ask<FileTroubles>().as('getFileTroubles'),
  updateCheck: ask<void>().as('checkForUpdates'),
  /** True for the pre-release channel. */
  updateSetChannel: request<(advanced: boolean) => void>().as('setUpdateChannel'),
  updateDownload: ask<void>().as('downloadUpdate'),
  updateInstall: ask<void>().as('installUpdate'),
  whatsNewGet: ask<WhatsNew | null>().as('getWhatsNew'),
  version: ask<string>().as('getVersion'),
  startupPopupGet: ask<StartupPopup | null>().as('getStartupPopup'),
  startupPopupLoaded: request<(id: string) => boolean>().as('startupPopupLoaded'),
  openExternal: request<(url: string) => void>().as('openExternal'),
  site: ask<Site>().as('getSite'),
  factoryReset: ask<void>().as('factoryReset'),
  quit: ask<void>(),
  fileTroublesChanged: push<FileTroubles>().as('onFileTroubles'),
  updateAvailable: push<OfferedUpdate>().as('onUpdateAvailable'),
  updateChecking: signal().as('onUpdateChecking'),
  updateNotAvailable: signal().as('onUpdateNotAvailable'),
  updateProgress: push<{ percent: number }>().as('onUpdateProgress'),
  updateDownloaded: push<ReadyUpdate>().as('onUpdateDownloaded'),
  /** Carries the error's message. */
  updateError: push<string>().as('onUpdateError'),
  whatsNew: push<WhatsNew>().as('onWhatsNew'),
  startupPopup: push<StartupPopup | null>().as('onStartupPopup'),
  startupPopupEscape: signal().as('onStartupPopupEscape'),
  startupPopupAction: push<PopupAction>().as('onStartupPopupAction'),
  scopeChanged: push<ScopeChange>().as('onScopeChanged'),
  scopeEnding: signal().as('onScopeEnding'),
  rendererReady: send<() => void>().as('rendererReady'),
};

export const window = {
  minimize: ask<void>(),
  maximizeToggle: ask<void>(),
  close: ask<void>(),
  isMaximized: ask<boolean>(),
  fullscreenToggle: ask<boolean>(),
  isFullscreen: ask<boolean>(),
  setButtonsVisible: request<(visible: boolean) => void>(),
  maximizedChanged: push<boolean>(),
};

export const permissions = {
  status: request<(kind: PermissionKind) => PermissionStatus>(),
  requestMic: ask<boolean>(),
  /** False where the system has no such settings. */
  openSettings: request<(kind: PermissionKind) => boolean>(),
  /** Whether the program really sees other windows. */
  probeScreen: ask<boolean>(),
  /** What to go on with if the user restarts the program to make a permission count. */
  armResume: request<(resume: ShareScreenResume) => void>(),
  clearResume: ask<void>(),
  takeResume: ask<PermissionResume | null>(),
  relaunch: request<(resume: PermissionResume) => void>(),
};
