import { expect, test, vi } from 'vitest';
import { updateConfig } from '../config/store';
import { freshUserData } from '../profile/freshUserData';
import { getElevenLabsKey, hasElevenLabsKey, setElevenLabsKey } from './keys';
import { resolveTtsRoute } from './routes';

freshUserData();

const answerWith = (ai_backend_kind: 'local' | 'cloud-proxy') =>
  updateConfig((config) => ({ ...config, ai_backend_kind }));

test('a pasted key is cleaned, and can be deleted', async () => {
  await setElevenLabsKey(null);
  await expect(setElevenLabsKey('  ')).rejects.toThrow('ELEVEN_KEY_EMPTY');
  await setElevenLabsKey(' my\u200b-key\n');
  expect([await hasElevenLabsKey(), await getElevenLabsKey()]).toEqual([true, 'my-key']);
  await setElevenLabsKey(null);
  expect([await hasElevenLabsKey(), await getElevenLabsKey()]).toEqual([false, null]);
});

test('the user’s key is used for all lines in their own mode, and otherwise for own voices', async () => {
  const [pool, own] = [{ own: false }, { own: true }];
  const route = async (line: { own: boolean }) => (await resolveTtsRoute(line)).route.kind;
  await answerWith('local');
  expect(await route(pool)).toBe('unconfigured');
  await answerWith('cloud-proxy');
  expect([await route(pool), await route(own)]).toEqual(['proxy', 'proxy']);
  await setElevenLabsKey('my-key');
  expect(await route(pool)).toBe('proxy');
  expect(await resolveTtsRoute(own)).toEqual({
    route: { kind: 'direct', key: 'my-key' },
    ownKeyOnCloud: true,
  });
  await answerWith('local');
  expect(await resolveTtsRoute(own)).toMatchObject({ ownKeyOnCloud: false });
  expect(await route(pool)).toBe('direct');
  await setElevenLabsKey(null);
  await answerWith('cloud-proxy');
  vi.stubEnv('KEZ_TTS_DEV_KEY', 'dev');
  expect(await route(pool)).toBe('direct');
  vi.unstubAllEnvs();
});
