import { expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import type { Character } from '#shared/character';
import type { LibraryVoice, PoolVoice } from '#shared/voice/voices';
import { libraryReasonCopy, libraryVoiceDetail } from './copy';
import { defaultVoiceTab, groupVoices } from './lists';
import { voiceLibraryTile } from './offers';
import { assetPathFor, clipMimeType, normalizeVoiceParams } from './sound';
import { voiceFromCharacter, withVoice } from './voiceDraft';

const voice = (id: string, gender: string) => ({ id, gender }) as PoolVoice;
const own = { id: 'mine', name: 'Me', category: 'cloned', hasPreview: true };

test('the voice picker opens on the tab of the chosen voice, otherwise on the user’s own', () => {
  const groups = groupVoices([voice('a', 'male'), voice('b', 'robot'), voice('c', 'male')]);
  expect(groups.map(({ title, voices }) => [title, voices.length])).toEqual([
    ['Masculine', 2],
    ['Neutral', 1],
  ]);
  expect(defaultVoiceTab('b', groups, [own])).toBe('neutral');
  expect(defaultVoiceTab('gone', groups, [own])).toBe('own');
  expect(defaultVoiceTab(null, groups, [])).toBe('male');
  expect(defaultVoiceTab('gone', [], [])).toBe('own');
  expect(defaultVoiceTab('gone', [], null)).toBeNull();
});

test('a library voice is described in one line', () => {
  const detail = (fields: Partial<LibraryVoice>) =>
    libraryVoiceDetail({ gender: null, age: null, accent: null, ...fields } as LibraryVoice);
  expect(detail({ gender: 'female', accent: 'middle_aged_scots' })).toBe(
    'female, middle aged scots',
  );
  expect(detail({ description: 'a'.repeat(200) })).toBe(`${'a'.repeat(117)}...`);
  expect(libraryReasonCopy('?')).toContain('Could not reach');
});

test('only voice settings that differ from the default are kept, and clip formats are recognised', () => {
  expect(normalizeVoiceParams({ pitch: 1.2, calmness: 0.5 })).toEqual({ pitch: 1.2 });
  expect(assetPathFor('a', 'ru')).toBe('./voice-previews/a-en.mp3');
  expect(clipMimeType(new TextEncoder().encode('RIFF....'))).toBe('audio/wav');
  expect(clipMimeType(new Uint8Array(2))).toBe('audio/mpeg');
  expect(voiceLibraryTile(null, false, { status: 'ok', voices: [] })).toBeNull();
  expect(voiceLibraryTile(true, false, { status: 'ok', voices: [] })).toBe('with_key');
});

test('changing a companion’s voice keeps her other data, and the guide’s reset is remembered', () => {
  const juk = { id: DEFAULT_CHARACTER_UUIDS.juk, metadata: { seed: 1 } } as unknown as Character;
  const other = { ...juk, id: 'other' };
  const draft = voiceFromCharacter(juk);
  expect(draft).toMatchObject({ voiceId: null, pitch: 1.22, calmness: 0.85 });
  const reset = { ...draft, pitch: undefined, calmness: undefined };
  expect(withVoice(juk, reset).metadata).toEqual({ seed: 1, voicePitch: 1, voiceStability: 0.5 });
  expect(withVoice(other, reset).metadata).toEqual({ seed: 1 });

  const mine = { ...reset, voiceId: 'Abcdefgh12345678', ownName: 'Me', voiceShared: 'Poolvoice1' };
  const own = withVoice(other, mine);
  expect(own.metadata).toMatchObject({ voiceOwn: { name: 'Me' }, voiceShared: 'Poolvoice1' });
  expect(voiceFromCharacter(own)).toEqual(mine);
  expect(withVoice(own, { ...reset, voiceId: 'none' }).metadata).toEqual({
    seed: 1,
    voiceId: 'none',
  });
});
