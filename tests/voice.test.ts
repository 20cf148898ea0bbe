import { expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { startKez } from '../dev/driver/kez';

test('a page hears a companion speak, and has what it recorded understood', async () => {
  const kez = await startKez();
  const spoken = await kez.page.evaluate(async (characterId) => {
    const pieces: Uint8Array<ArrayBuffer>[] = [];
    const ended = new Promise<void>((resolve) => {
      window.kez.onVoiceTtsChunk((event) => {
        if ('chunk' in event) pieces.push(new Uint8Array(event.chunk));
        else resolve();
      });
    });
    await window.kez.voiceTtsStream({ characterId, text: 'A hat is not a parcel.' });
    await ended;
    const clip = await new Blob(pieces).arrayBuffer();
    const { duration } = await new OfflineAudioContext(1, 1, 44_100).decodeAudioData(clip);
    return duration;
  }, DEFAULT_CHARACTER_UUIDS.juk);
  expect(spoken).toBeGreaterThan(0.5);

  const recognised = () =>
    kez.page.evaluate(() => window.kez.voiceStt({ pcm: new Float32Array(16_000).fill(0.5) }));
  kez.cloud.answer({ text: '[door] hello' }, { when: '/stt' });
  expect(await recognised()).toEqual({ text: 'hello' });
});
