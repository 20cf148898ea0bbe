import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';

/** Three processes show the room, one after another. */
const LIMIT_MS = 110_000;

test(
  'her room comes back when its process is killed or hangs, and is gone once she moves out',
  async () => {
    // A folder in the home folder of this test.
    const env = { KEZ_KEZLINK_FAKE_DESKTOP: '1', KEZ_KEZLINK_SELFTEST: 'self-test' };
    const kez = await startKez({ env });
    await expect.poll(() => kez.log, { timeout: LIMIT_MS }).toMatch(/done: (PASS|FAIL)/);
    const result = await readFile(join(kez.userData, '../../self-test/result.json'), 'utf8');
    const ok = { ok: true };
    expect(JSON.parse(result)).toMatchObject({
      ok: true,
      checks: { attach: ok, shown: ok, kill: ok, hang: ok, stop: ok },
    });
  },
  LIMIT_MS + 60_000,
);
