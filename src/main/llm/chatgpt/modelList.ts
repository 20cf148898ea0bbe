import type { ChatgptModel } from '#shared/chatgpt';
import { pickDefaultChatgptModel } from '#shared/models';
import type { ChosenModel } from '../../models/chatgpt/provider';
import { ask, readJson } from '../../models/http';
import { ProviderRefusal } from '../../models/refusal';
import { paths } from '../../profile/paths';
import { settlesWithin } from '../../service/settlesWithin';
import { getAccessToken } from './accessToken';
import type { AccessToken } from './accounts';
import { chatgptApi } from './endpoints';
import {
  cachedModelsOf,
  cacheModels,
  chatgptModelVision,
  parseChatgptModels,
  pickReasoningEffort,
} from './models';
import { pushChatgptStatus } from './status';
import { readVault } from './vault';

const LIST_TIMEOUT_MS = 10_000;
/** If the list takes longer, a turn goes on without it. */
const MAX_WAIT_MS = 6000;

/** Returns the models of the active account, as far as they are already known. */
export async function cachedModels(): Promise<ChatgptModel[]> {
  const { activeId } = await readVault(paths.chatgptAccountsPath());
  return activeId === null ? [] : cachedModelsOf(activeId);
}

/** Fetches the models of the active account. */
export async function listChatgptModels(): Promise<ChatgptModel[]> {
  const token = await getAccessToken();
  const body = await fetchModels(token).catch(async (error) => {
    if (!(error instanceof ProviderRefusal) || error.status !== 401) throw error;
    return fetchModels(await getAccessToken({ refused: token.token }));
  });
  const models = parseChatgptModels(body);
  cacheModels(token.accountId, models);
  pushChatgptStatus();
  return models;
}

async function fetchModels({ token }: AccessToken): Promise<object> {
  const headers = { authorization: `Bearer ${token}`, accept: 'application/json' };
  const signal = AbortSignal.timeout(LIST_TIMEOUT_MS);
  return readJson('chatgpt', await ask('chatgpt', `${chatgptApi()}/models`, { headers, signal }));
}

/** Returns the model that the user chose if the account has it, and otherwise the default. */
export async function resolveChatgptModel(stored = ''): Promise<ChosenModel> {
  let offered = await cachedModels();
  if (offered.length === 0) {
    const listing = listChatgptModels().then((models) => {
      offered = models;
    });
    await settlesWithin(listing, MAX_WAIT_MS);
  }
  const slugs = offered.map(({ slug }) => slug);
  const isOffered = slugs.length === 0 || slugs.includes(stored);
  const model = stored && isOffered ? stored : pickDefaultChatgptModel(slugs);
  const levels = offered.find(({ slug }) => slug === model)?.reasoning_levels ?? [];
  return {
    model,
    reasoningEffort: pickReasoningEffort(levels),
    vision: chatgptModelVision(model, offered),
  };
}
