import { expect, test } from 'vitest';
import {
  applySharedVoicePick,
  applyVoicePick,
  ownVoiceOf,
  sharedVoiceIdOf,
  storedVoicePickOf,
} from './choice';

const POOL = 'FNhoq0qHG3T8YOWzBtd6';
const LEGACY = 'EXAVITQu4vr4xnSDxMaL';
const OWN = 'myOwnVoice1';

const own = applySharedVoicePick(applyVoicePick({ a: 1 }, OWN, { name: 'Me', gender: '' }), POOL);
const library = applyVoicePick(own, 'libraryVoice', { name: 'Ann', source: 'library' });

test('each kind of voice is stored in its own form', () => {
  expect(own).toEqual({ a: 1, voiceId: OWN, voiceOwn: { name: 'Me' }, voiceShared: POOL });
  expect(library).toEqual({ a: 1, voiceId: 'libraryVoice', voiceLibrary: { name: 'Ann' } });
  expect(storedVoicePickOf(library)).toEqual({ name: 'Ann', source: 'library' });
  for (const id of [POOL, LEGACY, 'none']) {
    expect(applyVoicePick(own, id, { name: 'Me' })).toEqual({ a: 1, voiceId: id });
  }
  expect(applyVoicePick(own, null, null)).toEqual({ a: 1 });
});

test('saving the same voice without details keeps those of a library voice, but not of an own one', () => {
  expect(applyVoicePick(library, 'libraryVoice', null)).toEqual(library);
  expect(applyVoicePick(own, OWN, null)).toEqual({ a: 1, voiceId: OWN });
  expect(applyVoicePick(own, OWN, { name: ' ' })).toEqual({ a: 1, voiceId: OWN });
});

test('invalid voices and details are ignored', () => {
  const marked = (voiceId: string) => ({ voiceId, voiceOwn: { name: 'Me' } });
  for (const id of ['none', POOL, LEGACY, 'short', 'with-hyphen']) {
    expect(ownVoiceOf(marked(id))).toBeNull();
  }
  const long = { voiceId: OWN, voiceOwn: { name: 'x'.repeat(150), gender: 'y'.repeat(30) } };
  expect(ownVoiceOf(long)).toEqual({ name: 'x'.repeat(100), gender: 'y'.repeat(20) });
  expect(ownVoiceOf({ voiceId: OWN, voiceOwn: 'Me' })).toBeNull();
  expect(sharedVoiceIdOf({ voiceShared: 'no!' })).toBeNull();
  expect(applySharedVoicePick({ voiceId: POOL, voiceShared: POOL }, LEGACY)).toEqual({
    voiceId: POOL,
  });
});
