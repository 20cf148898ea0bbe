import type { BackendKind } from '#shared/config';
import { IpcChannel } from '#shared/ipc/contract';
import { type LlmCapability, modelVision, pickDefaultChatgptModel } from '#shared/models';
import { loadConfig, onConfigChanged } from '../config/store';
import { OLLAMA_DEFAULT_BASE_URL } from '../models/addresses';
import { ollamaModelVision } from '../models/ollamaServer';
import { pushToAll } from '../windows/push';
import { onAiBackendKindChanged } from './backendKind';
import { cachedModels } from './chatgpt/modelList';
import { chatgptModelVision } from './chatgpt/models';
import { providerConfigEntry, resolveLocalModel } from './provider';

/** What is known of the model in use. Never rejects. */
export async function currentLlmCapability(): Promise<LlmCapability> {
  try {
    const config = await loadConfig();
    const { ai_backend_kind, provider } = config;
    if (ai_backend_kind === 'cloud-proxy') return { vision: 'yes', model: null, provider: null };
    if (provider === 'anthropic') return { vision: 'yes', model: null, provider };
    if (provider === 'chatgpt')
      return chatgptCapability(providerConfigEntry(config, provider).model);
    const model = resolveLocalModel(config, provider);
    const { base_url = OLLAMA_DEFAULT_BASE_URL } = providerConfigEntry(config, provider);
    const vision =
      provider === 'ollama'
        ? await ollamaModelVision(base_url, model)
        : modelVision(provider, model);
    return { vision, model, provider };
  } catch {
    return { vision: 'unknown', model: null, provider: null };
  }
}

/** Tells of the model that the next turn will take, as far as that is known without asking. */
async function chatgptCapability(stored: string | undefined): Promise<LlmCapability> {
  const offered = await cachedModels();
  const model = stored ?? pickDefaultChatgptModel(offered.map(({ slug }) => slug));
  return { vision: chatgptModelVision(model, offered), model, provider: 'chatgpt' };
}

let latest = 0;

/** Tells every window about the model in use, after anything that may have changed it. */
export async function pushLlmCapability(): Promise<void> {
  const turn = ++latest;
  const capability = await currentLlmCapability();
  // An answer that took long may be about a choice that is gone.
  if (turn === latest) pushToAll(IpcChannel.llm.capability, capability);
}

/** Tells every window which backend is in use from now on, and which model. */
export function pushBackendKind(kind: BackendKind): void {
  pushToAll(IpcChannel.proxy.kindChanged, { kind });
  void pushLlmCapability();
}

/** Keeps every window told of the backend and the model in use. */
export function followModelChoice(): void {
  onAiBackendKindChanged(pushBackendKind);
  onConfigChanged(['provider', 'provider_config'], () => void pushLlmCapability());
}
