import { mulberry32, rollVoice } from 'lorewright';
import { isBuiltIn } from '#shared/builtIns';
import type { Character } from '#shared/character';
import { CodedError } from '#shared/codedError';
import { fnv1a } from '#shared/fnv1a';
import { isRecord } from '#shared/json';
import {
  applyVoicePick,
  libraryVoiceOf,
  NO_VOICE_ID,
  ownVoiceOf,
  sharedVoiceIdOf,
} from '#shared/voice/choice';
import { isPoolVoiceId, POOL_VOICE_IDS } from '#shared/voice/poolVoiceIds';
import { currentUserId, getActiveScope } from '../../profile/scope';
import { loggerFor } from '../../service/log';
import { listCharacters, patchCharacter } from '../characters';
import { personaVoiceHints } from './personaHints';

const log = loggerFor('kez/voice');

const USUAL_AGE = 30;

/** Whether a voice of somebody's own account is this user's to speak with. */
const ownVoiceHonored = (character: Character): boolean =>
  !isBuiltIn(character) && (!character.owner || character.owner === currentUserId());

/** The voice of the user's own that she speaks with, if she does. */
export const ownVoicePickOf = (character: Character) =>
  ownVoiceHonored(character) ? ownVoiceOf(character.metadata) : null;

/** The voice that she has, when she can speak with it. */
export function assignedVoiceId(character: Character): string | null {
  const { voiceId } = character.metadata;
  if (typeof voiceId !== 'string') return null;
  const isUsable =
    isPoolVoiceId(voiceId) || libraryVoiceOf(character.metadata) || ownVoicePickOf(character);
  return isUsable ? voiceId : null;
}

/** The voice to speak with. Whoever has none gets one of the pool for good. */
export async function resolveVoiceId(character: Character): Promise<string> {
  if (character.metadata.voiceId === NO_VOICE_ID) throw voiceDisabled();
  const voiceId = assignedVoiceId(character);
  if (voiceId) return voiceId;
  // It belongs to somebody else, and stays hers.
  if (ownVoiceOf(character.metadata)) return ownVoiceStandInId(character);

  const scope = getActiveScope();
  const others = (await listCharacters(scope).catch(() => [])).filter(
    ({ id }) => id !== character.id,
  );
  const taken = others.flatMap((other) => assignedVoiceId(other) ?? []);
  const rolled = rollFallbackVoice(character, undefined, taken);
  try {
    const stored = await patchCharacter(
      character.id,
      (current) =>
        // Somebody may have chosen one meanwhile.
        current.metadata.voiceId === character.metadata.voiceId
          ? { ...current, metadata: applyVoicePick(current.metadata, rolled, null) }
          : current,
      { scope, isAutomatic: true },
    );
    return (stored && assignedVoiceId(stored)) ?? rolled;
  } catch (error) {
    log.warn(`failed to persist voiceId for ${character.id}: ${(error as Error).message}`);
    return rolled;
  }
}

export const voiceDisabled = () => new CodedError('VOICE_DISABLED', 'this companion has no voice');

/** The voice in which she introduces herself. Stores nothing. */
export const previewVoiceIdFor = (character: Character): string =>
  assignedVoiceId(character) ?? ownVoiceStandInId(character);

/** Speaks in place of a voice of the user's own, where that can't be used. */
export function ownVoiceStandInId(character: Character): string {
  const chosen = sharedVoiceIdOf(character.metadata);
  return chosen && POOL_VOICE_IDS.has(chosen) ? chosen : closeSharedVoiceId(character);
}

/** Speaks in place of a library voice that is refused. */
export const libraryVoiceStandInId = (character: Character): string =>
  rollFallbackVoice(character, libraryVoiceOf(character.metadata)?.gender);

/** The voice of the pool that comes closest to one of the user's own. */
export const closeSharedVoiceId = (character: Character, ownGender?: string): string =>
  rollFallbackVoice(character, ownGender ?? ownVoiceOf(character.metadata)?.gender);

/** Always the same for the same companion, wherever she is. */
function rollFallbackVoice(
  { id, name, persona, metadata }: Character,
  ownGender?: string,
  takenVoiceIds: string[] = [],
): string {
  const sheet = isRecord(metadata.lorewright_sheet) ? metadata.lorewright_sheet : {};
  const { seeds, robot } = personaVoiceHints(`${persona.source}\n${name}`);
  const voice = rollVoice(
    {
      gender: genderIn(sheet.gender, ['male', 'female', 'other']) ?? genderIn(ownGender) ?? 'other',
      age: Number.isFinite(sheet.age) ? Number(sheet.age) : USUAL_AGE,
      background: typeof sheet.background === 'string' ? sheet.background : kindOf(robot),
      personality_seeds: seeds,
    },
    { takenVoiceIds, rng: mulberry32(fnv1a(id)) },
  );
  return voice.id;
}

type Gender = 'male' | 'female' | 'other';
const genderIn = (value: unknown, known: readonly Gender[] = ['male', 'female']) =>
  known.find((gender) => gender === value);

const kindOf = (robot: boolean) => (robot ? 'robot' : 'human');
