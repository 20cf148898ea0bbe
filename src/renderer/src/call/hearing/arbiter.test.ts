import { expect, test, vi } from 'vitest';
import { CodedError } from '#shared/codedError';
import { createSttArbiter } from './arbiter';

const NOTHING = new Float32Array(1);
const after = (ms: number, answer: string | Error) => () =>
  new Promise<string>((resolve, reject) => {
    setTimeout(() => (answer instanceof Error ? reject(answer) : resolve(answer)), ms);
  });
const failure = new Error('unreachable');

test('after an answer without a session, the cloud isn’t used for the rest of the call', async () => {
  const cloud = vi.fn(() => Promise.reject(new CodedError('VOICE_NO_SESSION')));
  const [onCloudFailure, onLocalOnly] = [vi.fn(), vi.fn()];
  const listen = createSttArbiter({
    local: async () => 'page',
    cloud,
    onCloudFailure,
    onLocalOnly,
  });
  expect([await listen(NOTHING), await listen(NOTHING)]).toEqual(['page', 'page']);
  expect(cloud).toHaveBeenCalledOnce();
  expect([onLocalOnly, onCloudFailure].map(({ mock }) => mock.calls.length)).toEqual([1, 0]);
});

test.each([
  ['the cloud answers a little later', after(100, 'page'), after(400, 'cloud'), 'cloud', 0],
  ['the cloud answers much later', after(100, 'page'), after(600, 'cloud'), 'page', 0],
  ['only the cloud understands', after(100, ''), after(3000, 'cloud'), 'cloud', 0],
  ['the cloud fails', after(900, 'page'), after(100, failure), 'page', 0],
  ['neither understands anything', after(100, ''), after(900, failure), '', 0],
  ['there is only the cloud, and it fails', undefined, after(100, failure), '', 2],
  ['there is only the cloud, and it is too slow', undefined, after(9000, 'late'), '', 2],
  ['there is only the cloud, and it hears silence', undefined, after(100, ''), '', 0],
  ['there is only the page, and it fails', after(100, failure), undefined, '', 0],
])('chooses the right transcript if %s', async (_what, local, cloud, text, failures) => {
  vi.useFakeTimers();
  const onCloudFailure = vi.fn();
  const answer = createSttArbiter({ local, cloud, onCloudFailure })(NOTHING);
  await vi.advanceTimersByTimeAsync(20_000);
  expect(await answer).toBe(text);
  expect(onCloudFailure).toHaveBeenCalledTimes(failures);
});

test.each([
  ['the cloud isn’t used', undefined, 1],
  ['the cloud fails as well', after(900, failure), 1],
  ['the cloud hears the user', after(900, 'cloud'), 0],
])('reports that the device can’t recognise speech: %s', async (_what, cloud, reports) => {
  vi.useFakeTimers();
  const onLocalFailure = vi.fn();
  const local = after(100, failure);
  const answer = createSttArbiter({ local, cloud, onCloudFailure: vi.fn(), onLocalFailure })(
    NOTHING,
  );
  await vi.advanceTimersByTimeAsync(1000);
  expect(await answer).toBe(reports ? '' : 'cloud');
  expect(onLocalFailure).toHaveBeenCalledTimes(reports);
});

test('a long sentence has time to be sent over a slow line', async () => {
  vi.useFakeTimers();
  const cloud = after(12_000, 'once upon a time');
  const answer = createSttArbiter({ cloud, onCloudFailure: vi.fn() })(new Float32Array(160_000));
  await vi.advanceTimersByTimeAsync(12_000);
  expect(await answer).toBe('once upon a time');
});

test('a few seconds without network lose no words', async () => {
  vi.useFakeTimers();
  const cloud = vi.fn().mockRejectedValueOnce(failure).mockResolvedValue('are you there');
  const onCloudAnswer = vi.fn();
  const answer = createSttArbiter({ cloud, onCloudFailure: vi.fn(), onCloudAnswer })(NOTHING);
  await vi.advanceTimersByTimeAsync(5900);
  expect(cloud).toHaveBeenCalledOnce();
  await vi.advanceTimersByTimeAsync(100);
  expect(await answer).toBe('are you there');
  expect(onCloudAnswer).toHaveBeenCalledOnce();
});
