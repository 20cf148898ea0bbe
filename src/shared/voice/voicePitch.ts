import { DEFAULT_CHARACTER_UUIDS } from '../builtIns';
import type { Character } from '../character';
import { clamp } from '../numbers';

type Tuned = Pick<Character, 'id' | 'metadata'>;

/** How the guide sounds until somebody tunes her. */
const JUK = { pitch: 1.224, stability: 0.85 };

const within = (value: unknown, min: number, max: number): number | undefined =>
  typeof value === 'number' && Number.isFinite(value) ? clamp(value, min, max) : undefined;

const isJuk = ({ id }: Tuned) => id === DEFAULT_CHARACTER_UUIDS.juk;

/** How much higher than recorded her voice is played. */
export const voicePitchRate = (character: Tuned): number =>
  within(character.metadata.voicePitch, 0.5, 2) ?? (isJuk(character) ? JUK.pitch : 1);

/** How evenly she speaks, from 0 to 1; undefined leaves it to the voice. */
export const voiceStabilityFor = (character: Tuned): number | undefined =>
  within(character.metadata.voiceStability, 0, 1) ?? (isJuk(character) ? JUK.stability : undefined);
