import type { UserConfig } from '#shared/config';
import { loadConfig } from '../config/store';
import { readChatContext } from '../history/continuity';
import { isPlayersOwn } from '../talk/callLines';
import type { SearchProvider } from '../web/searchServices';
import { WebSession } from '../web/webSession';

const SESSION_TTL_MS = 3_600_000;

export interface SearchSettings {
  provider: SearchProvider;
  api_key: string;
}

const PROVIDERS: readonly string[] = [
  'auto',
  'brave',
  'tavily',
  'serper',
  'ddg',
  'bing',
  'wikipedia',
] satisfies SearchProvider[];

/** What was copied along with a key. A request that can't be sent for it would be logged, key and all. */
const NO_PART_OF_A_KEY = /[^\x21-\x7e]+/g;

const isProvider = (name: string): name is SearchProvider => PROVIDERS.includes(name);

/** How companions search the web. A development run may name another service and key. */
export function resolveWebSearchSettings(
  config: Pick<UserConfig, 'web_search_provider' | 'web_search_api_key'>,
  environment: NodeJS.ProcessEnv = process.env,
): SearchSettings {
  const provider = environment.KEZ_SEARCH_PROVIDER?.trim() || config.web_search_provider || 'auto';
  return {
    provider: isProvider(provider) ? provider : 'auto',
    api_key: (environment.KEZ_SEARCH_API_KEY?.trim() || config.web_search_api_key || '').replace(
      NO_PART_OF_A_KEY,
      '',
    ),
  };
}

interface Kept {
  session: WebSession;
  settings: string;
  usedAt: number;
}

const sessions = new Map<string, Kept>();

/** The web as a companion may use it in one turn. */
export async function openWeb(characterId: string): Promise<WebSession> {
  const [config, { history }] = await Promise.all([loadConfig(), readChatContext(characterId)]);
  const session = getChatWebSession(characterId, resolveWebSearchSettings(config));
  session.beginTurn();
  for (const row of history) if (isPlayersOwn(row)) session.mayVisitFrom(row.text);
  return session;
}

/** What a companion has looked up in the last hour, with the same settings. */
function getChatWebSession(characterId: string, { provider, api_key }: SearchSettings): WebSession {
  const now = Date.now();
  for (const [id, { usedAt }] of sessions) if (now - usedAt > SESSION_TTL_MS) sessions.delete(id);
  const settings = `${provider} ${api_key}`;
  const kept = sessions.get(characterId);
  const session = kept?.settings === settings ? kept.session : new WebSession(provider, api_key);
  sessions.set(characterId, { session, settings, usedAt: now });
  return session;
}
