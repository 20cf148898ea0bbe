import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Cloud, startCloud } from '../cloud/server';
import { checkLastRelease } from './lastRelease';
import { newUpdateKey } from './sign';

let cloud: Cloud;
beforeAll(async () => {
  cloud = await startCloud();
  process.env.KEZ_BUILD_PUBLISHER = 'Kez GmbH';
  await cloud.releases.publish('1.4.0');
  delete process.env.KEZ_BUILD_PUBLISHER;
});
afterAll(() => cloud.close());

test.each([
  ['the same settings', 'Kez GmbH', true, undefined],
  ['another key', 'Kez GmbH', false, 'KEZ_UPDATE_SECRET has changed'],
  ['another publisher', 'Kez Ltd', true, '1.4.0 is signed by "Kez GmbH", and this by "Kez Ltd"'],
  ['no certificate', '', true, 'and this by nobody'],
  ['nothing for Windows', undefined, true, undefined],
])('a release with %s is compared with the last one', async (_, publisher, isSameKey, problem) => {
  const key = isSameKey ? cloud.releases.key : newUpdateKey();
  const check = checkLastRelease(cloud.env.KEZ_MIRROR_URL, key, publisher);
  if (problem) await expect(check).rejects.toThrow(problem);
  else await check;
});

test('a first release needs a download host that can be reached', async () => {
  await checkLastRelease(`${cloud.env.KEZ_MIRROR_URL}/new`, newUpdateKey(), '');
  await expect(checkLastRelease('http://127.0.0.1:9', newUpdateKey(), '')).rejects.toThrow(
    'reached',
  );
});
