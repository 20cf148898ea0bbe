import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { UserConfig } from '#shared/config';
import { isRecord } from '#shared/json';
import type { ModelListing, ProviderKind } from '#shared/models';
import { kez } from '../link/kez';
import { useRetry } from '../link/network';
import { savePreferences, usePreferences } from '../stores/preferences';

interface ModelOffer extends ModelListing {
  /** The provider hasn't answered yet. */
  isWaiting?: true;
}

const NO_MODELS: ModelOffer = { models: [] };
const WAITING: ModelOffer = { models: [], isWaiting: true };

/**
 * Returns a provider's models. The list is empty until it has answered, and if `mayAsk` is false.
 */
export function useModelListing(provider: ProviderKind, mayAsk = true): ModelOffer {
  const [listing, setListing] = useState(mayAsk ? WAITING : NO_MODELS);
  /** Counts the requests, so that only the newest answer is used. */
  const count = useRef(0);
  async function load(from: ProviderKind): Promise<void> {
    const ownCount = ++count.current;
    const answer = await kez.llmListModels(from).catch(() => NO_MODELS);
    if (ownCount === count.current) setListing(answer);
  }
  const begin = useEffectEvent(load);
  useEffect(() => {
    setListing(mayAsk ? WAITING : NO_MODELS);
    if (mayAsk) void begin(provider);
    return () => void count.current++;
  }, [provider, mayAsk]);
  // The user may have opened Ollama or downloaded a model since.
  useRetry(mayAsk && !listing.isWaiting && listing.models.length === 0, () => load(provider));
  return listing;
}

const entryOf = (settings: UserConfig['provider_config'], provider: ProviderKind) => {
  const entry = settings[provider];
  return isRecord(entry) ? entry : {};
};

/** Returns the user's chosen model of a provider. */
export function useChosenModel(provider: ProviderKind): string | undefined {
  const settings = usePreferences((preferences) => preferences.provider_config);
  const { model } = entryOf(settings, provider);
  return (typeof model === 'string' && model.trim()) || undefined;
}

export function chooseModel(provider: ProviderKind, model: string): void {
  const { provider_config } = usePreferences.getState();
  const entry = { ...entryOf(provider_config, provider), model };
  void savePreferences({ provider_config: { ...provider_config, [provider]: entry } });
}
