import { z } from 'zod';
import { ProxyConfigureArgsSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { PROVIDER_KINDS } from '#shared/models';
import { handle } from '../ipc/handle';
import { scopedChange } from '../profile/barrier';
import { setAiBackendKind } from './backendKind';
import { currentLlmCapability } from './capability';
import { clearApiKey, hasApiKey, saveApiKey } from './keys';
import { listProviderModels, testProvider } from './listing';

const provider = z.enum(PROVIDER_KINDS);

handle(IpcChannel.llm.listModels, [z.object({ provider })], ({ provider }) =>
  listProviderModels(provider),
);
handle(
  IpcChannel.llm.test,
  [z.object({ provider, model: z.string().max(200).optional() })],
  ({ provider, model }) => testProvider(provider, model),
);
handle(IpcChannel.llm.capabilityGet, [], currentLlmCapability);

handle(
  IpcChannel.config.saveApiKey,
  [z.string().max(4000)],
  scopedChange((key: string) => (key ? saveApiKey(key) : clearApiKey())),
);
handle(IpcChannel.config.hasApiKey, [], hasApiKey);

handle(
  IpcChannel.proxy.configure,
  [ProxyConfigureArgsSchema],
  scopedChange(async ({ kind }: z.infer<typeof ProxyConfigureArgsSchema>) => {
    await setAiBackendKind(kind);
    return { ok: true as const };
  }),
);
