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

/**
 * Matches characters copied along with a key. They would make the request fail, and the error in
 * the log would quote the key.
 */
const INVALID_KEY_CHARACTERS = /[^\x21-\x7e]+/g;

const isProvider = (name: string): name is SearchProvider => PROVIDERS.includes(name);

/** Returns how companions search the web. A development run may set another service and key. */
export function resolveWebSearchSettings(
  config: Pick<UserConfig, 'web_search_provider' | 'web_search_api_key'>,
  environment: NodeJS.ProcessEnv = process.env,
): SearchSettings {
  const provider = environment.KEZ_SEARCH_PROVIDER?.trim() || config.web_search_provider || 'auto';
  return {
    provider: isProvider(provider) ? provider : 'auto',
    api_key: (environment.KEZ_SEARCH_API_KEY?.trim() || config.web_search_api_key || '').replace(
      INVALID_KEY_CHARACTERS,
      '',
    ),
  };
}

interface StoredSession {
  session: WebSession;
  settings: string;
  usedAt: number;
}

const sessions = new Map<string, StoredSession>();

/** Returns a companion's access to the web for one turn. */
export async function openWeb(characterId: string): Promise<WebSession> {
  const [config, { history }] = await Promise.all([loadConfig(), readChatContext(characterId)]);
  const session = getChatWebSession(characterId, resolveWebSearchSettings(config));
  session.beginTurn();
  for (const row of history) if (isPlayersOwn(row)) session.allowAddressesIn(row.text);
  return session;
}

/** Returns the companion's session of the last hour, if the settings are still the same. */
function getChatWebSession(characterId: string, { provider, api_key }: SearchSettings): WebSession {
  const now = Date.now();
  for (const [id, { usedAt }] of sessions) if (now - usedAt > SESSION_TTL_MS) sessions.delete(id);
  const settings = `${provider} ${api_key}`;
  const stored = sessions.get(characterId);
  const session =
    stored?.settings === settings ? stored.session : new WebSession(provider, api_key);
  sessions.set(characterId, { session, settings, usedAt: now });
  return session;
}
