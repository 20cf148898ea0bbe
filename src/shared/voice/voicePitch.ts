import { DEFAULT_CHARACTER_UUIDS } from '../builtIns';
import type { Character } from '../character';
import { clamp } from '../numbers';

type Tuned = Pick<Character, 'id' | 'metadata'>;

/** The guide's default voice settings. */
const JUK = { pitch: 1.224, stability: 0.85 };

const within = (value: unknown, min: number, max: number): number | undefined =>
  typeof value === 'number' && Number.isFinite(value) ? clamp(value, min, max) : undefined;

const isJuk = ({ id }: Tuned) => id === DEFAULT_CHARACTER_UUIDS.juk;

/** Returns how much higher than recorded a companion's voice is played. */
export const voicePitchRate = (character: Tuned): number =>
  within(character.metadata.voicePitch, 0.5, 2) ?? (isJuk(character) ? JUK.pitch : 1);

/** Returns how evenly a companion speaks, from 0 to 1. `undefined` is the voice's default. */
export const voiceStabilityFor = (character: Tuned): number | undefined =>
  within(character.metadata.voiceStability, 0, 1) ?? (isJuk(character) ? JUK.stability : undefined);
