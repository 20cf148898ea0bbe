import { beforeEach, expect, test } from 'vitest';
import { scriptedCloud } from '../llm/scriptedCloud';
import { setElevenLabsKey } from './keys';
import {
  invalidateOwnVoices,
  isOwnVoiceId,
  listOwnVoices,
  ownVoicePreviewBytes,
} from './ownVoices';

const scripted = scriptedCloud();
beforeEach(invalidateOwnVoices);

const when = '/elevenlabs/v2/voices';
const OWN_VOICE = { voice_id: 'myOwnVoice1', name: 'Me', labels: { gender: 'Male', age: 7 } };

test('the user’s own voices are loaded from all pages, and cached for a while', async () => {
  const { cloud } = scripted;
  expect(await listOwnVoices()).toEqual({ status: 'unavailable', voices: [] });
  await setElevenLabsKey('my-key');
  const premade = { voice_id: 'premadeVoice', category: 'premade' };
  cloud.fail(422, 'unknown voice_type', { when });
  cloud.answer(
    { voices: [OWN_VOICE, premade, null], has_more: true, next_page_token: 'b' },
    { when },
  );
  cloud.answer({ voices: [OWN_VOICE, { voice_id: 'myOwnVoice2', category: 'cloned' }] }, { when });
  const voices = [
    { id: 'myOwnVoice1', name: 'Me', category: 'unknown', gender: 'male', hasPreview: false },
    { id: 'myOwnVoice2', name: 'myOwnVoice2', category: 'cloned', hasPreview: false },
  ];
  const both = await Promise.all([listOwnVoices(), listOwnVoices()]);
  expect(both).toEqual([0, 1].map(() => ({ status: 'ok', voices })));
  expect(await isOwnVoiceId('myOwnVoice2')).toBe(true);
  expect(cloud.requests.map(({ query }) => [query.voice_type, query.next_page_token])).toEqual([
    ['non-default', undefined],
    [undefined, undefined],
    [undefined, 'b'],
  ]);
  expect((await listOwnVoices({ refresh: true })).voices).toEqual([]);
});

test('a refused key has another status than a failing service', async () => {
  const { cloud } = scripted;
  await setElevenLabsKey('my-key');
  cloud.fail(401, {}, { when });
  expect((await listOwnVoices()).status).toBe('bad_key');
  cloud.fail(500, {}, { when });
  expect((await listOwnVoices()).status).toBe('error');
  cloud.answer('no JSON', { when });
  expect((await listOwnVoices()).status).toBe('error');
  expect((await listOwnVoices()).status).toBe('ok');
});

test('a recorded preview is downloaded once', async () => {
  const { cloud } = scripted;
  await setElevenLabsKey('my-key');
  const preview_url = `${cloud.apiUrl}/elevenlabs/previews/myOwnVoice1`;
  cloud.voices.own.push({ ...OWN_VOICE, labels: {}, preview_url });
  const clip = await ownVoicePreviewBytes('myOwnVoice1');
  expect(clip?.length).toBeGreaterThan(0);
  expect(await ownVoicePreviewBytes('myOwnVoice1')).toEqual(clip);
  expect(cloud.requests.filter(({ path }) => path.includes('previews'))).toHaveLength(1);
  expect(await ownVoicePreviewBytes('unheardVoice')).toBeNull();
});
