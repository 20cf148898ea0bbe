import { session } from 'electron';
import { afterEach, expect, test, vi } from 'vitest';
import { botProxySnapshot } from './proxySnapshot';

vi.stubEnv('KEZ_API_URL', 'https://api.kez.test/v1');
afterEach(() => void vi.restoreAllMocks());

const system = (resolve: (url: string) => Promise<string>) =>
  vi.spyOn(session.defaultSession, 'resolveProxy').mockImplementation(resolve);

test('a bot learns which services need a proxy, and gets no list if none does', async () => {
  system(async () => ' direct');
  expect(await botProxySnapshot('http://own.test/v1')).toBeUndefined();

  system(async (url) => {
    if (url.includes('googleapis')) throw new Error('no idea');
    return url === 'http://own.test/' ? 'PROXY office:8080; DIRECT' : 'DIRECT';
  });
  const { default: otherwise, origins } = JSON.parse(
    (await botProxySnapshot('http://own.test/v1')) ?? '',
  );
  expect(otherwise).toBe('DIRECT');
  expect(origins).toMatchObject({
    'http://own.test': 'PROXY office:8080; DIRECT',
    'https://api.kez.test': 'DIRECT',
  });
});

test('a bot does not wait for a proxy script that never answers', async () => {
  system((url) =>
    url.includes('kez.test') ? Promise.resolve('SOCKS a:1') : new Promise(() => {}),
  );
  expect(JSON.parse((await botProxySnapshot()) ?? '')).toEqual({
    default: 'SOCKS a:1',
    origins: { 'https://api.kez.test': 'SOCKS a:1' },
  });
});
