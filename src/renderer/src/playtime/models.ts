import { useEffect, useState } from 'react';
import type { UserConfig } from '#shared/config';
import { isRecord } from '#shared/json';
import type { ModelListing, ProviderKind } from '#shared/models';
import { kez } from '../link/kez';
import { savePreferences, usePreferences } from '../stores/preferences';

interface Offer extends ModelListing {
  /** The provider may still answer. */
  isWaiting?: true;
}

const UNASKED: Offer = { models: [] };
const WAITING: Offer = { models: [], isWaiting: true };

/** What a provider offers; nothing until it has answered, or while it may not be asked. */
export function useModelListing(provider: ProviderKind, mayAsk = true): Offer {
  const [listing, setListing] = useState(mayAsk ? WAITING : UNASKED);
  useEffect(() => {
    setListing(mayAsk ? WAITING : UNASKED);
    if (!mayAsk) return;
    let late = false;
    kez.llmListModels(provider).then(
      (answer) => {
        if (!late) setListing(answer);
      },
      () => {
        if (!late) setListing(UNASKED);
      },
    );
    return () => {
      late = true;
    };
  }, [provider, mayAsk]);
  return listing;
}

const entryOf = (settings: UserConfig['provider_config'], provider: ProviderKind) => {
  const entry = settings[provider];
  return isRecord(entry) ? entry : {};
};

/** The model that the user chose of a provider's. */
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
