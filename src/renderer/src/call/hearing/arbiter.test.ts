import { expect, test, vi } from 'vitest';
import { createSttArbiter } from './arbiter';

const NOTHING = new Float32Array(1);
const after = (ms: number, answer: string | Error) => () =>
  new Promise<string>((resolve, reject) => {
    setTimeout(() => (answer instanceof Error ? reject(answer) : resolve(answer)), ms);
  });
const failure = new Error('unreachable');

test.each([
  ['the cloud a little later', after(100, 'page'), after(400, 'cloud'), 'cloud', 0],
  ['the cloud much later', after(100, 'page'), after(600, 'cloud'), 'page', 0],
  ['only the cloud understands', after(100, ''), after(3000, 'cloud'), 'cloud', 0],
  ['the cloud fails', after(900, 'page'), after(100, failure), 'page', 0],
  ['nobody understands', after(100, ''), after(900, failure), '', 0],
  ['the cloud fails alone', undefined, after(100, failure), '', 1],
  ['the cloud is too slow alone', undefined, after(9000, 'late'), '', 1],
  ['the cloud hears silence', undefined, after(100, ''), '', 0],
  ['the page fails alone', after(100, failure), undefined, '', 0],
])('%s', async (_what, local, cloud, text, failures) => {
  vi.useFakeTimers();
  const onCloudFailure = vi.fn();
  const answer = createSttArbiter({ local, cloud, onCloudFailure })(NOTHING);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await answer).toBe(text);
  expect(onCloudFailure).toHaveBeenCalledTimes(failures);
});
