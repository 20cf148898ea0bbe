import { ask, push, request, send, signal } from './entry';

/** Secrets that the system leaves in plain text. */
type StartupWarnings = { keychainFallbackPlaintext: boolean; sessionFallbackPlaintext: boolean };

export const app = {
  warnings: ask<StartupWarnings>().as('getStartupWarnings'),
  updateCheck: ask<void>().as('checkForUpdates'),
  /** True for the pre-release channel. */
  updateSetChannel: request<(advanced: boolean) => void>().as('setUpdateChannel'),
  updateDownload: ask<void>().as('downloadUpdate'),
  updateInstall: ask<void>().as('installUpdate'),
  whatsNewGet: ask().as('getWhatsNew'),
  version: ask<string>().as('getVersion'),
  startupPopupGet: ask().as('getStartupPopup'),
  startupPopupLoaded: request<(id: string) => boolean>().as('startupPopupLoaded'),
  openExternal: request<(url: string) => void>().as('openExternal'),
  factoryReset: ask<void>().as('factoryReset'),
  quit: ask<void>(),
  updateAvailable: push().as('onUpdateAvailable'),
  updateChecking: signal().as('onUpdateChecking'),
  updateNotAvailable: signal().as('onUpdateNotAvailable'),
  updateProgress: push<{ percent: number }>().as('onUpdateProgress'),
  updateDownloaded: push().as('onUpdateDownloaded'),
  updateError: push().as('onUpdateError'),
  whatsNew: push().as('onWhatsNew'),
  startupPopup: push().as('onStartupPopup'),
  startupPopupEscape: signal().as('onStartupPopupEscape'),
  startupPopupAction: push().as('onStartupPopupAction'),
  scopeChanged: push().as('onScopeChanged'),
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
  status: request(),
  requestMic: ask(),
  openSettings: request(),
  probeScreen: ask(),
  armResume: request(),
  clearResume: ask(),
  takeResume: ask(),
  relaunch: request(),
};
