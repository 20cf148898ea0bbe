import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type Cloud, startCloud } from '../../../dev/cloud/server';
import { getRegionStatus } from './region';

let cloud: Cloud;
const when = '/cdn-cgi/trace';

beforeEach(async () => {
  cloud = await startCloud();
  vi.stubEnv('KEZ_API_URL', cloud.apiUrl);
});
afterEach(async () => {
  vi.unstubAllEnvs();
  await cloud.close();
});

test.each([
  ['fl=1\r\n loc=ru \r\nloc=US\r\n', { loc: 'RU', blocked: true }],
  ['loc=DE', { loc: 'DE', blocked: false }],
  ['loc=T1\nloc=RU', { loc: null, blocked: false }],
  ['loc=XX', { loc: null, blocked: false }],
  ['colo=FRA', { loc: null, blocked: false }],
])('the trace %j is parsed', async (trace, status) => {
  cloud.answer(trace, { when });
  expect(await getRegionStatus()).toEqual(status);
});

test('simultaneous calls share a request, and an unknown region isn’t blocked', async () => {
  cloud.fail(500, '', { when });
  const answers = await Promise.all([getRegionStatus(), getRegionStatus()]);
  expect(answers).toEqual(Array(2).fill({ loc: null, blocked: false }));
  expect(cloud.requests).toHaveLength(1);
  expect(await getRegionStatus()).toEqual({ loc: 'US', blocked: false });
});
