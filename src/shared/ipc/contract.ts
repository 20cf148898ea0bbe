import { auth, migration, profile, region, sync, tos } from './account';
import {
  browse,
  chars,
  chat,
  drafts,
  gen,
  home,
  knowledge,
  prefs,
  recovery,
  user,
} from './companions';
import { type Methods, nameChannels } from './entry';
import { backseat } from './games/backseat';
import { bot, game, gamedash, vision, world } from './games/bots';
import { chess } from './games/chess';
import { dst } from './games/dontstarve';
import { draw } from './games/draw';
import { lan, mcdash, skin, wizard } from './games/minecraft';
import { stardew } from './games/stardew';
import { avatar, avatarLibrary, facepack, kezlink } from './presence';
import { app, permissions, window } from './program';
import { analytics, chatgpt, config, feedback, llm, proxy, usage } from './settings';
import { speech, voice } from './speech';

/**
 * Every channel between a page and the main process. To add one, add an entry to its group. Pages
 * load these files first, so they import no library. Schemas are in files of their own.
 */
export const contract = {
  world,
  gamedash,
  bot,
  vision,
  chatgpt,
  llm,
  lan,
  chars,
  knowledge,
  config,
  analytics,
  gen,
  prefs,
  chat,
  drafts,
  home,
  chess,
  draw,
  backseat,
  permissions,
  mcdash,
  stardew,
  game,
  dst,
  voice,
  speech,
  avatarLibrary,
  avatar,
  user,
  app,
  window,
  skin,
  wizard,
  auth,
  region,
  sync,
  tos,
  migration,
  profile,
  browse,
  proxy,
  usage,
  feedback,
  recovery,
  facepack,
  kezlink,
};

export const IpcChannel = nameChannels(contract, {
  'bot:log-batch': 'bot:log:batch',
  'sync:status-update': 'sync:status:update',
});

/** The type of `window.kez`. */
export type Kez = Methods<typeof contract> & { readonly platform: string };
