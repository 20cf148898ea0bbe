import { expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '../builtIns';
import { voicePitchRate, voiceStabilityFor } from './voicePitch';

test.each<[string, object, number, number | undefined]>([
  ['somebody', {}, 1, undefined],
  ['somebody', { voicePitch: 3, voiceStability: -1 }, 2, 0],
  ['somebody', { voicePitch: Number.NaN, voiceStability: '1' }, 1, undefined],
  [DEFAULT_CHARACTER_UUIDS.juk, {}, 1.224, 0.85],
  [DEFAULT_CHARACTER_UUIDS.juk, { voicePitch: 1, voiceStability: 0.5 }, 1, 0.5],
])('reads the pitch and stability of %s with %j', (id, metadata, pitch, stability) => {
  const character = { id, metadata: { ...metadata } };
  expect([voicePitchRate(character), voiceStabilityFor(character)]).toEqual([pitch, stability]);
});
