import { ask, type ById, push, request } from '../entry';
import type { GameMode } from './bots';

export const lan = {
  get: ask().as('getLanState'),
  checkNow: ask(),
  state: push().as('onLan'),
};

export const mcdash = {
  get: request<ById<unknown>>().as('mcDashboardGet'),
  setWatching: request<(characterId: string, watching: boolean) => void>()
    .as('mcDashboardSetWatching')
    .record('characterId', 'watching'),
  setPaused: request<(characterId: string, paused: boolean) => boolean>()
    .as('mcSetPaused')
    .record('characterId', 'paused'),
  setMode: request<(characterId: string, mode: GameMode) => boolean>()
    .as('mcSetMode')
    .record('characterId', 'mode'),
  snapshot: push().as('onMcDashboardSnapshot'),
};

export const skin = {
  apply: request().as('applySkin'),
  remove: request<ById<unknown>>().as('removeSkin'),
  uploadPng: ask().as('uploadSkinPng'),
  searchMojang:
    request<
      (username: string) => { pngBase64: string; sha256: string; resolvedUsername: string }
    >().as('searchMojangSkin'),
  getServerUrl: ask<{ baseUrl: string }>().as('getSkinServerUrl'),
  generate: request<ById<unknown>>().as('generateSkin'),
  ensure: request<ById<unknown>>().as('ensureSkin'),
};

export const wizard = {
  detectInstalls: ask().as('detectMcInstalls'),
  install: request().as('runWizardInstall'),
  cancel: request(),
  getState: ask().as('getWizardState'),
  promptShown: request<(action: 'get' | 'set') => { shown: boolean }>(),
  startMinecraft: request<(args?: { mcVersion?: string } | null) => unknown>()
    .as('startMinecraft')
    .pack((args) => args ?? {}),
  minecraftRunning: ask<boolean>().as('minecraftRunning'),
  openLauncher: ask().as('openMinecraftLauncher'),
  progress: push(),
};
