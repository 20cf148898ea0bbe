import { randomUUID } from 'node:crypto';
import { CharacterSchema, SKIN_PENDING_KEY } from '#shared/character';
import type { CompanionGender, CreationResult } from '#shared/creation';
import type { CompanionDynamic } from '#shared/preferences';
import { loadConfig, updateConfig } from '../../config/store';
import { currentSession } from '../../hosted/client';
import { scopedTurnCurrent, trackScopedWrite } from '../../profile/barrier';
import { accountOf, getActiveScope } from '../../profile/scope';
import { onProfileEnd } from '../../service/endings';
import { logger } from '../../service/log';
import { unlessAborted } from '../../service/unlessAborted';
import { listCharacters, saveCharacter } from '../characters';
import { checkCreateQuota, recordCreation } from '../creationQuota';
import { libraryIsFull, lockHomeSlots, SLOT_LIMIT_REACHED_MESSAGE } from '../homeSlots';
import { applyPortrait } from '../portraits/versions';
import { applyPng } from '../skins/store';
import { resolveDynamic } from './dynamic';
import { type Emit, imagine, type Newcomer } from './imagining';

/** The time limit for creating a companion. Storing her isn't included. */
const PIPELINE_CAP_MS = 150_000;

type Failure = Extract<CreationResult, { ok: false }>;
const refuse = (code: Failure['code'], message: string): Failure => ({ ok: false, code, message });
const TIMED_OUT = refuse('generation_failed', 'Generation timed out. Please try again.');
const PROFILE_CLOSED = refuse(
  'generation_failed',
  'The account changed meanwhile. Please try again.',
);

/**
 * Creates a new companion and stores her. Errors and the time limit can only stop this before she
 * is stored.
 */
export async function generateUnique(
  { gender }: { gender: CompanionGender },
  emit: Emit,
): Promise<CreationResult> {
  const scope = getActiveScope();
  const [config, session] = await Promise.all([loadConfig({ scope }), currentSession()]);
  const isHosted = config.ai_backend_kind === 'cloud-proxy';
  if (isHosted && !session) {
    return refuse('not_signed_in', 'Sign in to generate a unique companion.');
  }
  const refusal = await refusalForSlot();
  if (refusal) return refusal;

  const { user_profile: userProfile, dynamics_granted } = config;
  const dynamic = resolveDynamic(userProfile.companion_dynamics, dynamics_granted);
  const others = await listCharacters(scope).catch(() => []);
  const accessToken = session?.accessToken ?? null;
  const found = await withinCap((signal) =>
    imagine({ gender, dynamic, userProfile, others, signal }, { isHosted, accessToken, emit }),
  );
  if ('ok' in found) return found;
  if (!scopedTurnCurrent()) return PROFILE_CLOSED;
  return trackScopedWrite(store(found, dynamic, scope, emit));
}

async function refusalForSlot(): Promise<Failure | null> {
  if (await libraryIsFull()) return refuse('slot_limit', SLOT_LIMIT_REACHED_MESSAGE);
  return (await checkCreateQuota()).blocked
    ? refuse(
        'daily_limit',
        'Daily creation limit reached. Come back tomorrow to make another companion.',
      )
    : null;
}

/** Ends the work if it takes too long or its profile closes. */
async function withinCap<T>(work: (signal: AbortSignal) => Promise<T>): Promise<T | Failure> {
  const controller = new AbortController();
  const { signal } = controller;
  const timer = setTimeout(() => controller.abort(TIMED_OUT), PIPELINE_CAP_MS);
  const stopListening = onProfileEnd('companion creation', () => controller.abort(PROFILE_CLOSED));
  try {
    return await unlessAborted(work(signal), signal);
  } catch (error) {
    if (signal.aborted) return signal.reason;
    throw error;
  } finally {
    clearTimeout(timer);
    stopListening();
    // Cancel requests that are still running.
    controller.abort();
  }
}

async function store(
  newcomer: Newcomer,
  dynamic: CompanionDynamic,
  scope: string,
  emit: Emit,
): Promise<CreationResult> {
  const { portrait, skin } = newcomer;
  const character = toCharacter(newcomer, accountOf(scope));
  const { id } = character;
  emit('saving', 'start');
  try {
    const refusal = await lockHomeSlots(async () => {
      // Another companion may have taken the last slot in the meantime.
      const refusal = await refusalForSlot();
      if (!refusal) {
        await saveCharacter(character, { scope });
        await recordCreation();
      }
      return refusal;
    });
    if (refusal) return refusal;
  } catch (error) {
    const { message } = error as Error;
    emit('saving', 'error', message);
    return refuse('generation_failed', `Couldn't save the companion: ${message}`);
  }
  await storeGrantedDynamic(dynamic, scope);
  if (portrait) {
    await applyPortrait(id, portrait, scope).catch((error) =>
      emit('portrait', 'error', error.message),
    );
  }
  if (skin) {
    await applyPng(id, skin, { source: 'upload', skinPending: true, scope }).catch((error) =>
      emit('skin', 'error', error.message),
    );
  }
  emit('saving', 'done');
  return { ok: true, characterId: id };
}

const toCharacter = (
  { sheet, description, source, expanded, language, portrait }: Newcomer,
  owner: string | null,
) =>
  CharacterSchema.parse({
    id: randomUUID(),
    kind: 'unique',
    name: sheet.name,
    persona: { source, expanded },
    shared: false,
    metadata: {
      punctuation: sheet.punctuation,
      lorewright_sheet: sheet,
      ...(sheet.voice_id && { voiceId: sheet.voice_id }),
      ...(language && { language }),
      ...(portrait && { [SKIN_PENDING_KEY]: true }),
    },
    created: new Date().toISOString(),
    owner,
    description,
  });

/** Remembers the dynamic, so that the next companion gets the user's next best. */
async function storeGrantedDynamic(dynamic: CompanionDynamic, scope: string): Promise<void> {
  await updateConfig(
    (config) => {
      const { user_profile, dynamics_granted: granted } = config;
      const isRanked = user_profile.companion_dynamics?.includes(dynamic);
      return isRanked && !granted.includes(dynamic)
        ? { ...config, dynamics_granted: [...granted, dynamic] }
        : config;
    },
    { scope },
  ).catch((error) => logger.warn(`gen: dynamics_granted update failed: ${error.message}`));
}
