import { z } from 'zod';
import { IpcChannel } from '#shared/ipc/contract';
import { GRANDFATHERED_PROVIDERS, SHOWN_PROVIDERS } from '#shared/models';
import { currentLlmCapability, pushLlmCapability } from '../llm/capability';
import {
  clearApiKey,
  hasApiKey,
  onAiBackendKindChanged,
  saveApiKey,
  setAiBackendKind,
} from '../llm/keys';
import { listProviderModels, testProvider } from '../llm/listing';
import type { BackendKind } from '../llm/types';
import { scopedChange } from '../profile/barrier';
import { handle } from './handle';
import { pushToAll } from './push';

const provider = z.enum([...SHOWN_PROVIDERS, ...GRANDFATHERED_PROVIDERS]);

export function registerModelsIpc(): void {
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
    [z.string()],
    scopedChange((key: string) => (key ? saveApiKey(key) : clearApiKey())),
  );
  handle(IpcChannel.config.hasApiKey, [], hasApiKey);

  handle(
    IpcChannel.proxy.configure,
    [z.object({ kind: z.enum(['local', 'cloud-proxy']) })],
    scopedChange(async ({ kind }: { kind: BackendKind }) => {
      await setAiBackendKind(kind);
      return { ok: true as const };
    }),
  );
  onAiBackendKindChanged((kind) => {
    pushToAll(IpcChannel.proxy.kindChanged, { kind });
    void pushLlmCapability();
  });
}
