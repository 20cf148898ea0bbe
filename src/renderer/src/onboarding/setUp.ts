import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import type { UserConfig } from '#shared/config';
import type { CompanionGender } from '#shared/creation';
import type { ProviderKind } from '#shared/models';
import type { UserPreferencesPatch } from '#shared/preferences';
import { kez } from '../link/kez';
import { changeConfig } from '../stores/changeConfig';
import type { KeyDoubt } from './keyProbe';

const NETWORK_PATIENCE_MS = 30_000;
const ASKED_AGAIN_MS = 3000;

/** A model that the user has set up. */
export interface OwnModel {
  provider: ProviderKind;
  model: string;
  /** The speech engines; missing if the user decides later. */
  stt?: UserConfig['stt_engine'];
  voices?: Pick<UserConfig, 'tts_engine' | 'local_tts_model'>;
  /** Why the model may not answer. */
  doubt?: KeyDoubt;
}

interface Newcomer {
  name: string;
  /** The preferred companion; `null` if the user skips the creation. */
  wish: { preferences: UserPreferencesPatch; gender: CompanionGender } | null;
  ownModel: OwnModel | null;
  /** Called once the profile is stored. */
  onKnown: () => void;
}

/**
 * Sets up the profile, and creates a companion for the user. Returns her id, or `null` without one.
 * Stores the name first: that ends the first run, so that a crash doesn't lead to a second
 * companion.
 */
export async function setUpProfile({ name, wish, ownModel, onKnown }: Newcomer) {
  if (ownModel) await kez.proxyConfigure('local');
  await changeConfig(({ provider_config }) => ({
    preferred_name: name,
    has_been_welcomed: true,
    // If the user quits while waiting, the tour starts next time.
    tutorial_state: { step: 'terminal', characterId: null },
    ...(ownModel && {
      provider: ownModel.provider,
      provider_config: { ...provider_config, [ownModel.provider]: { model: ownModel.model } },
      ...(ownModel.stt && { stt_engine: ownModel.stt }),
      ...ownModel.voices,
    }),
  }));
  onKnown();
  if (wish) await kez.prefsSave(wish.preferences);
  kez.charsAddToLibrary(DEFAULT_CHARACTER_UUIDS.juk).catch(() => {});
  const { doubt } = ownModel ?? {};
  // An unreachable model may answer by now.
  if (!wish || (doubt && doubt !== 'unreachable')) return null;
  return createCompanion(wish.gender);
}

/** Creates a companion, and retries for a while if the network is down. */
async function createCompanion(gender: CompanionGender): Promise<string | null> {
  const retryUntil = Date.now() + NETWORK_PATIENCE_MS;
  for (;;) {
    const cast = { requestId: crypto.randomUUID(), gender };
    const result = await kez.generateUnique(cast).catch(() => null);
    if (result?.ok) return result.characterId;
    if (result?.code !== 'network' || Date.now() > retryUntil) return null;
    await new Promise((resolve) => setTimeout(resolve, ASKED_AGAIN_MS));
  }
}
