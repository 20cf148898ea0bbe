import { contract, IpcChannel } from '#shared/ipc/contract';
import type { Entry } from '#shared/ipc/entry';
import { handleLate } from '../ipc/handle';
import { profileScopeReady } from '../profile/scopeReady';

/** The handlers of each channel group, loaded at its first call. "vision" only pushes. */
const services = {
  analytics: [() => import('../telemetry/handlers')],
  app: [() => import('./handlers'), () => import('../updates/handlers')],
  auth: [() => import('../account/handlers'), () => import('../account/chatgpt/handlers')],
  avatar: [() => import('../avatars/handlers'), () => import('../calls/overlay/handlers')],
  avatarLibrary: [() => import('../avatars/library/handlers')],
  bot: [() => import('../games/handlers')],
  backseat: [
    () => import('../backseat/handlers'),
    () => import('../backseat/sourceHandlers'),
    () => import('../backseat/gameHandlers'),
  ],
  browse: [() => import('../companions/world/handlers')],
  chars: [
    () => import('../companions/handlers'),
    () => import('../companions/cloud/handlers'),
    () => import('../companions/portraits/handlers'),
    () => import('../companions/world/handlers'),
  ],
  chat: [() => import('../conversation/handlers')],
  chatgpt: [() => import('../llm/chatgpt/handlers'), () => import('../account/chatgpt/handlers')],
  chess: [() => import('../chess/handlers')],
  drafts: [() => import('../companions/handlers')],
  draw: [() => import('../draw/handlers')],
  dst: [() => import('../games/dontstarve/handlers')],
  config: [
    () => import('../config/handlers'),
    () => import('../llm/handlers'),
    () => import('../account/profileHandlers'),
  ],
  facepack: [() => import('../avatars/faces/handlers')],
  feedback: [() => import('../account/handlers')],
  game: [() => import('../games/handlers')],
  gamedash: [() => import('../games/dashboardHandlers')],
  gen: [() => import('../companions/creation/handlers')],
  home: [() => import('../conversation/handlers')],
  kezlink: [
    () => import('../kezlink/handlers'),
    () => import('../kezlink/animaHandlers'),
    () => import('../kezlink/overDesktop/handlers'),
    () => import('../kezlink/together/handlers'),
    () => import('../openAtLogin/handlers'),
  ],
  knowledge: [() => import('../knowledge/handlers')],
  lan: [() => import('../games/minecraft/lanHandlers')],
  llm: [() => import('../llm/handlers')],
  mcdash: [() => import('../games/dashboardHandlers')],
  migration: [() => import('../account/profileHandlers')],
  permissions: [() => import('../permissions/handlers')],
  prefs: [() => import('../account/profileHandlers')],
  profile: [() => import('../account/profileHandlers')],
  proxy: [() => import('../llm/handlers')],
  recovery: [() => import('../history/handlers')],
  region: [() => import('../hosted/handlers')],
  skin: [() => import('../games/minecraft/skins/handlers')],
  speech: [() => import('../voice/speechHandlers')],
  stardew: [() => import('../games/stardew/handlers')],
  sync: [() => import('../companions/cloud/handlers')],
  tos: [() => import('../account/handlers')],
  usage: [() => import('../llm/usage/handlers')],
  user: [() => import('../account/profileHandlers')],
  voice: [
    () => import('../voice/handlers'),
    () => import('../calls/handlers'),
    () => import('../calls/overlay/handlers'),
  ],
  window: [() => import('../windows/handlers')],
  wizard: [() => import('../games/minecraft/setup/handlers')],
  world: [() => import('../games/handlers')],
} satisfies Record<Exclude<keyof typeof contract, 'vision'>, (() => Promise<unknown>)[]>;

/**
 * Loads the services of the home screen while its page loads. `START` in the build lists the same
 * files.
 */
export async function loadHomeServices(): Promise<void> {
  const { app, bot, chars, chat, config } = services;
  for (const [load] of [config, chars, chat, bot, app]) await load?.();
}

/** Opens all channels. Calls wait until the profile is open. */
export function registerIpcHandlers(): void {
  for (const [group, loads] of Object.entries(services)) {
    const names: Record<string, string> = IpcChannel[group as keyof typeof contract];
    const entries: Record<string, Entry> = contract[group as keyof typeof contract];
    for (const [key, { kind }] of Object.entries(entries)) {
      if (kind !== 'push') handleLate(names[key] ?? '', kind, [() => profileScopeReady, ...loads]);
    }
  }
}
