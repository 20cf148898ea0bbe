import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { app } from 'electron';
import { afterEach, beforeEach } from 'vitest';
import { _setUserDataOverride, setActiveScope, userDataRoot } from './scope';

/** Gives each test of a file an empty `userDataRoot()` of its own, with nobody signed in. */
export function freshUserData(): void {
  beforeEach(async () => {
    const root = await mkdtemp(join(tmpdir(), 'kez-test-'));
    _setUserDataOverride(root);
    // The shell keeps its own files there too, such as the key of all secrets.
    app.setPath('userData', root);
    setActiveScope();
  });
  afterEach(async () => {
    // Work that nobody waits for may still write.
    await rm(userDataRoot(), { recursive: true, force: true, maxRetries: 5 });
    _setUserDataOverride(null);
  });
}
