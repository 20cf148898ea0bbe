import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach } from 'vitest';
import { _setUserDataOverride, setActiveScope, userDataRoot } from './scope';

/** Gives each test of a file an empty `userDataRoot()` of its own, with nobody signed in. */
export function freshUserData(): void {
  beforeEach(async () => {
    _setUserDataOverride(await mkdtemp(join(tmpdir(), 'kez-test-')));
    setActiveScope();
  });
  afterEach(async () => {
    await rm(userDataRoot(), { recursive: true, force: true });
    _setUserDataOverride(null);
  });
}
