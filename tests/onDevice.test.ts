import { expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { HEARD } from '../dev/cloud/speechModels';
import { startKez } from '../dev/driver/kez';

test('with speech packs, calls work without any service', async () => {
  const kez = await startKez();
  const states = await kez.page.evaluate(async () => {
    const states = new Set<string>(['absent']);
    window.kez.onSpeechPackState(({ packs }) => states.add(packs['tts-zh'].state));
    await Promise.all([
      window.kez.speechPackDownload({ packId: 'tts-zh' }),
      window.kez.speechPackDownload({ packId: 'stt-sensevoice' }),
    ]);
    const { packs } = await window.kez.speechPackStatus();
    return [...states, packs['tts-en'].state];
  });
  expect(states).toEqual(['absent', 'downloading', 'ready', 'absent']);

  const recognised = await kez.page.evaluate(() =>
    window.kez.speechSttTranscribe({ pcm: new Float32Array(48_000).fill(0.1), sampleRate: 48_000 }),
  );
  expect(recognised).toEqual({ text: HEARD[0] + HEARD.slice(1).toLowerCase(), language: 'en' });

  const duration = await kez.page.evaluate(async (characterId) => {
    await window.kez.proxyConfigure('local');
    const config = await window.kez.getConfig();
    await window.kez.saveConfig({ read_in: config.read_in, tts_engine: 'local' });
    const clip = await window.kez.voiceTts({ characterId, text: '你好吗' });
    const audio = new OfflineAudioContext(1, 1, 44_100);
    return (await audio.decodeAudioData(new Uint8Array(clip).buffer)).duration;
  }, DEFAULT_CHARACTER_UUIDS.juk);
  expect(duration).toBeGreaterThan(0.1);
  expect(kez.cloud.requests.filter(({ path }) => /^\/[ts]t[ts]\//.test(path))).toEqual([]);
});
