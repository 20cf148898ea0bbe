import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';

test('a page follows a speech pack on its way', async () => {
  const kez = await startKez();
  const seen = await kez.page.evaluate(async () => {
    const states = new Set<string>();
    window.kez.onSpeechPackState(({ packs }) => states.add(packs['tts-zh'].state));
    await window.kez.speechPackDownload({ packId: 'tts-zh' });
    const { packs } = await window.kez.speechPackStatus();
    return [...states, packs['tts-zh'].state, packs['tts-en'].state];
  });
  expect(seen).toEqual(['downloading', 'ready', 'ready', 'absent']);
});
