import { createHash } from 'node:crypto';
import { afterEach, expect, test } from 'vitest';
import { startCloud } from './server';

const cloud = await startCloud();
afterEach(() => cloud.close());

test('a published version is in all of its feeds', async () => {
  await cloud.releases.publish('1.5.0');
  await cloud.releases.publish('1.6.0-beta.1');
  cloud.releases.policies.stable = { version: '1.5.0', changelog: 'Faster.' };

  const get = (path: string) => fetch(cloud.apiUrl + path);
  const newest = async (name: string) => (await (await get(`/mirror/${name}`)).json()).version;
  const { Assets } = await (await get('/mirror/velopack/releases.win.json')).json();
  const data = await (await get(`/mirror/velopack/${Assets[0].FileName}`)).arrayBuffer();
  const signature = await (await get(`/mirror/velopack/${Assets[0].FileName}.sig`)).text();

  expect(signature).toContain(createHash('sha512').update(Buffer.from(data)).digest('hex'));
  expect(await newest('updates/latest-mac.yml')).toBe('1.5.0');
  expect(await newest('updates/beta-mac.yml')).toBe('1.6.0-beta.1');
  expect(await (await get('/version.json')).json()).toMatchObject({ changelog: 'Faster.' });
  expect((await get('/version-beta.json')).status).toBe(404);
});
