import { type Methods, nameChannels, push, request, send } from './entry';

/**
 * Every channel between a page and the main process. A new one is one entry here; its types are
 * filled in when its handler is built.
 */
export const contract = {
  app: {
    version: request<() => string>().as('getVersion'),
    rendererReady: send<() => void>().as('rendererReady'),
  },
  bot: {
    summon: request<(characterId: string, game?: string) => void>()
      .as('summon')
      .pack((characterId, game) => ({ characterId, game: game ?? 'minecraft' })),
    setP: request<(characterId: string, paused: boolean) => boolean>().record(
      'characterId',
      'paused',
    ),
  },
  window: {
    maximizeToggle: request<() => void>(),
    maximizedChanged: push<boolean>(),
  },
};

export const IpcChannel = nameChannels(contract, {
  'bot:log-batch': 'bot:log:batch',
  'sync:status-update': 'sync:status:update',
});

/** What a page finds as `window.kez`. */
export type Kez = Methods<typeof contract> & { readonly platform: string };
