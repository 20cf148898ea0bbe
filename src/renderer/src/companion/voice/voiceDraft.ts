import type { Character } from '#shared/character';
import {
  applySharedVoicePick,
  applyVoicePick,
  sharedVoiceIdOf,
  storedVoicePickOf,
  type VoicePick,
} from '#shared/voice/choice';
import { voicePitchRate, voiceStabilityFor } from '#shared/voice/voicePitch';
import { CALMNESS_DEFAULT, PITCH_DEFAULT, type VoiceParams } from './sound';

/** A companion's voice while it is being chosen. */
export interface VoiceDraft {
  voiceId: string | null;
  /** The name of a voice that isn't one of Kez's. */
  ownName: string | null;
  ownGender: string | null;
  isLibrary: boolean;
  /** The voice that other users hear in place of an own one. */
  voiceShared: string | null;
  pitch: number | undefined;
  calmness: number | undefined;
}

export const pickFields = (pick: VoicePick | null) => ({
  ownName: pick?.name ?? null,
  ownGender: pick?.gender ?? null,
  isLibrary: pick?.source === 'library',
});

export const pickOf = ({ ownName, ownGender, isLibrary }: VoiceDraft): VoicePick | null =>
  ownName === null
    ? null
    : {
        name: ownName,
        ...(ownGender !== null && { gender: ownGender }),
        ...(isLibrary && { source: 'library' }),
      };

export const paramsOf = ({ pitch, calmness }: VoiceDraft): VoiceParams => ({
  ...(pitch !== undefined && { pitch }),
  ...(calmness !== undefined && { calmness }),
});

export function voiceFromCharacter(companion: Character): VoiceDraft {
  const { metadata } = companion;
  const pitch = Number(voicePitchRate(companion).toFixed(2));
  return {
    voiceId: typeof metadata.voiceId === 'string' ? metadata.voiceId : null,
    ...pickFields(storedVoicePickOf(metadata)),
    voiceShared: sharedVoiceIdOf(metadata),
    pitch: pitch === PITCH_DEFAULT ? undefined : pitch,
    calmness: voiceStabilityFor(companion),
  };
}

/** Returns the companion with this voice. Stores a default pitch if her natural one differs. */
export function withVoice(companion: Character, draft: VoiceDraft): Character {
  const { voicePitch: _, voiceStability: __, ...others } = companion.metadata;
  const pick = pickOf(draft);
  let metadata = applyVoicePick(others, draft.voiceId, pick);
  if (pick && !draft.isLibrary) metadata = applySharedVoicePick(metadata, draft.voiceShared);

  const natural = { ...companion, metadata };
  const isNatural = voicePitchRate(natural) === PITCH_DEFAULT;
  const voicePitch = draft.pitch ?? (isNatural ? undefined : PITCH_DEFAULT);
  const voiceStability =
    draft.calmness ?? (voiceStabilityFor(natural) === undefined ? undefined : CALMNESS_DEFAULT);
  return {
    ...companion,
    metadata: {
      ...metadata,
      ...(voicePitch !== undefined && { voicePitch }),
      ...(voiceStability !== undefined && { voiceStability }),
    },
  };
}
