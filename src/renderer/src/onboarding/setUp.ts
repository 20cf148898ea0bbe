import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import type { UserConfig } from '#shared/config';
import type { CompanionGender } from '#shared/creation';
import type { ProviderKind } from '#shared/models';
import type { UserPreferencesPatch } from '#shared/preferences';
import { kez } from '../link/kez';
import { changeConfig } from '../stores/changeConfig';

const NETWORK_PATIENCE_MS = 30_000;
const ASKED_AGAIN_MS = 3000;

/** A model that the user brings along. */
export interface OwnModel {
  provider: ProviderKind;
  model: string;
  /** Who understands them, and speaks for their companions; undecided until later. */
  stt?: UserConfig['stt_engine'];
  tts?: UserConfig['tts_engine'];
  /** It doesn't answer, so it can imagine nobody. */
  skipGeneration?: true;
}

interface Newcomer {
  name: string;
  /** Whom they would like to meet; null for whoever would rather look around. */
  wish: { preferences: UserPreferencesPatch; gender: CompanionGender } | null;
  ownModel: OwnModel | null;
  /** From now on the program knows them. */
  onKnown: () => void;
}

/**
 * Sets the profile up and finds somebody for its user; answers with who it is, if there is anybody.
 * Once the name is stored the first run is over, so a crash from then on makes nobody twice.
 */
export async function setUpProfile({ name, wish, ownModel, onKnown }: Newcomer) {
  if (ownModel) await kez.proxyConfigure('local');
  await changeConfig(({ provider_config }) => ({
    preferred_name: name,
    has_been_welcomed: true,
    // Whoever quits while they wait is shown around the next time.
    tutorial_state: { step: 'terminal', characterId: null },
    ...(ownModel && {
      provider: ownModel.provider,
      provider_config: { ...provider_config, [ownModel.provider]: { model: ownModel.model } },
      ...(ownModel.stt && { stt_engine: ownModel.stt }),
      ...(ownModel.tts && { tts_engine: ownModel.tts }),
    }),
  }));
  onKnown();
  if (wish) await kez.prefsSave(wish.preferences);
  kez.charsAddToLibrary(DEFAULT_CHARACTER_UUIDS.juk).catch(() => {});
  if (!wish || ownModel?.skipGeneration) return null;
  return findSomebody(wish.gender);
}

/** A network that is only away for a moment doesn't cost them whom they were promised. */
async function findSomebody(gender: CompanionGender): Promise<string | null> {
  const patientUntil = Date.now() + NETWORK_PATIENCE_MS;
  for (;;) {
    const cast = { requestId: crypto.randomUUID(), gender };
    const result = await kez.generateUnique(cast).catch(() => null);
    if (result?.ok) return result.characterId;
    if (result?.code !== 'network' || Date.now() > patientUntil) return null;
    await new Promise((resolve) => setTimeout(resolve, ASKED_AGAIN_MS));
  }
}
