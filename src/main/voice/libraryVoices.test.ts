import { expect, test, vi } from 'vitest';
import { saveCharacter } from '../companions/characters';
import { testCompanion } from '../companions/testCompanion';
import { scriptedCloud } from '../llm/scriptedCloud';
import {
  addLibraryVoice,
  isKnownLibraryVoiceId,
  libraryVoicePreviewBytes,
  libraryVoiceRefused,
  libraryVoiceStatus,
  lookupLibraryVoice,
} from './libraryVoices';
import { isAllowedPreviewUrl, isTrustedPreviewUrl } from './previewAddress';

const scripted = scriptedCloud();
const ANN = 'libraryVoiceAnn';
const when = '/tts/library-voice';

test('a library voice can be found, previewed, added and removed', async () => {
  const { cloud } = scripted;
  const preview_url = `${cloud.apiUrl}/elevenlabs/previews/${ANN}`;
  cloud.voices.library.push({ voice_id: ANN, name: ' Ann ', gender: 'female', preview_url });
  await saveCharacter(
    testCompanion({ metadata: { voiceId: 'someLibraryVoice', voiceLibrary: { name: 'Bo' } } }),
  );

  expect(await isKnownLibraryVoiceId(ANN)).toBe(false);
  const found = await lookupLibraryVoice(` https://elevenlabs.io/voice?id=${ANN} `);
  const voice = { voiceId: ANN, name: 'Ann', gender: 'female', accent: null, hasPreview: true };
  expect(found).toMatchObject({ ok: true, voice });
  expect(await isKnownLibraryVoiceId(ANN)).toBe(true);
  expect(await isKnownLibraryVoiceId('someLibraryVoice')).toBe(true);
  expect((await libraryVoicePreviewBytes(ANN)).length).toBeGreaterThan(0);

  expect(await libraryVoiceStatus(ANN)).toMatchObject({ status: 'removed', name: 'Ann' });
  expect(libraryVoiceRefused(ANN)).toBe(true);
  expect(await addLibraryVoice(ANN)).toMatchObject({ ok: true, already: false });
  expect(cloud.requests.at(-1)?.body).toMatchObject({ in_use: ['someLibraryVoice'] });
  expect(libraryVoiceRefused(ANN)).toBe(false);
});

test('every failed voice lookup has a reason', async () => {
  const { cloud } = scripted;
  const reason = async () => lookupLibraryVoice('x').then((answer) => !answer.ok && answer.reason);
  expect(await lookupLibraryVoice(' ')).toEqual({ ok: false, reason: 'invalid_input' });
  expect(cloud.requests).toEqual([]);
  expect(await reason()).toBe('not_found');
  cloud.answer({ ok: false, reason: 'something new' }, { when });
  expect(await reason()).toBe('unavailable');
  cloud.answer({ ok: true, voice: { voice_id: 'no!', name: 'Ann' } }, { when });
  expect(await reason()).toBe('unavailable');
  cloud.fail(500, { ok: false, reason: 'capacity' }, { when });
  expect(await reason()).toBe('unavailable');
  cloud.fail(429, {}, { when });
  expect(await reason()).toBe('rate_limited');
  cloud.refuse({ when });
  expect(await libraryVoiceStatus(ANN)).toEqual({ status: 'error' });
  vi.stubEnv('KEZ_ACCESS_TOKEN', '');
  expect(await reason()).toBe('no_session');
  await expect(libraryVoicePreviewBytes('unheardVoice')).rejects.toThrow(
    /^VOICE_TTS_FAILED: no pre/,
  );
});

test('a preview can’t redirect to another address, and its size is limited', async () => {
  const { cloud } = scripted;
  const preview_url = `${cloud.apiUrl}/elevenlabs/previews/${ANN}`;
  cloud.voices.library.push({ voice_id: ANN, name: 'Ann', preview_url });
  await lookupLibraryVoice(ANN);
  const location = `${cloud.apiUrl}/notices.json`;
  cloud.answer(new Response(null, { status: 302, headers: { location } }), { when: '/elevenlabs' });
  await expect(libraryVoicePreviewBytes(ANN)).rejects.toThrow(/^VOICE_TTS_FAILED/);
  const endless = new ReadableStream({
    pull: (controller) => controller.enqueue(new Uint8Array(1024 * 1024)),
  });
  cloud.answer(new Response(endless), { when: '/elevenlabs' });
  await expect(libraryVoicePreviewBytes(ANN)).rejects.toThrow('download too big');
});

test.each([
  ['https://api.elevenlabs.io/a.mp3', true, true],
  ['https://storage.googleapis.com/eleven-public-prod/a.mp3', true, true],
  ['https://storage.googleapis.com/eleven-public-2/a.mp3', true, false],
  ['https://storage.googleapis.com/other/eleven-public-prod/a.mp3', false, false],
  ['http://elevenlabs.io/a.mp3', false, false],
  ['https://elevenlabs.io:8443/a.mp3', false, false],
  ['https://sam@elevenlabs.io/a.mp3', false, false],
  ['https://notelevenlabs.io/a.mp3', false, false],
  ['', false, false],
])('checks the preview address %s', (address, allowed, trusted) => {
  expect([isAllowedPreviewUrl(address), isTrustedPreviewUrl(address)]).toEqual([allowed, trusted]);
});
