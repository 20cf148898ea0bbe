import { once } from 'node:events';
import { join } from 'node:path';
import { Worker } from 'node:worker_threads';
import { expect, inject, test } from 'vitest';
import type {} from '../dev/driver/install';

test('a web page is read in a separate thread', async () => {
  const entry = join(inject('program'), 'dist/main/pageThread.js');
  const thread = new Worker(entry, { workerData: '<title>Fox</title><body>Likes berries</body>' });
  expect(await once(thread, 'message')).toEqual([{ title: 'Fox', text: 'Likes berries' }]);
});
