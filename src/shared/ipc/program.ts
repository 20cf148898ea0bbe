import type {
  PermissionKind,
  PermissionResume,
  PermissionStatus,
  ShareScreenResume,
} from '../permissions';
import { ask, push, request, send, signal } from './entry';

/** Which secrets are stored as plain text, because the system can't encrypt them. */
type StartupWarnings = { keychainFallbackPlaintext: boolean; sessionFallbackPlaintext: boolean };

/** The files that can't be used. */
export interface FileTroubles {
  /** Settings that can't be read. */
  settings?: string;
  /** Damaged settings. What couldn't be recovered has been reset to the defaults. */
  lostSettings?: string;
  /** A companion's memories that can't be read. */
  memories?: string;
  /** Companions that can't be read. */
  companions: string[];
}

/** Another profile has opened. `restored` if the sign-in comes from an earlier run. */
export interface ScopeChange {
  scope: string;
  reason: 'sign-in' | 'sign-out' | 'switch';
  restored?: true;
}

/** A page of the product's site that the main window shows once. */
export interface StartupPopup {
  id: string;
  url: string;
  /** Skips the popup for these users. */
  skipIf?: 'chatgpt-connected';
  /** In pixels. Either both are set or none. */
  width?: number;
  height?: number;
}

/** The pages and addresses of the product's site. */
export interface Site {
  terms: string;
  privacy: string;
  /** The section of the terms about copyright. */
  copyright: string;
  /** The mail address for reports of infringement. */
  copyrightAgent: string;
}

/** An optional new version. */
export interface OfferedUpdate {
  level: 'optional';
  latestVersion: string;
  currentVersion: string;
  /** The page for downloading it manually. */
  downloadUrl?: string;
  changelog?: string;
}

/** A version that is ready to install. A forced one restarts the program shortly. */
export interface ReadyUpdate {
  version: string;
  forced: boolean;
  /** Whether the next quit installs it in any case. */
  onRestart?: true;
}

/** The changes in the version that has just been installed. */
export interface WhatsNew {
  version: string;
  changelog: string;
  /** Whether the user has already read them before updating. */
  brief?: true;
}

/** What a link in a popup can start in the program. */
export type PopupAction = 'chatgpt-plan';

export const app = {
  warnings: ask<StartupWarnings>().as('getStartupWarnings'),
  fileTroubles: ask<FileTroubles>().as('getFileTroubles'),
  updateCheck: ask<void>().as('checkForUpdates'),
  /** `true` chooses the pre-release channel. */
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
  /** The payload is the error's message. */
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
  /** Returns `false` if the system has no such settings. */
  openSettings: request<(kind: PermissionKind) => boolean>(),
  /** Returns whether the program can really see other windows. */
  probeScreen: ask<boolean>(),
  /** Saves what to continue with if the user restarts the program after granting a permission. */
  armResume: request<(resume: ShareScreenResume) => void>(),
  clearResume: ask<void>(),
  takeResume: ask<PermissionResume | null>(),
  relaunch: request<(resume: PermissionResume) => void>(),
};
