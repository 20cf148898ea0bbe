import { mkdtemp, realpath, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { app } from 'electron';
import { afterEach, beforeEach } from 'vitest';
import { _setUserDataOverride, setActiveScope, userDataRoot } from './scope';

/** Gives each test an empty `userDataRoot()`, with no account signed in. */
export function freshUserData(): void {
  beforeEach(async () => {
    // On macOS, the temporary folder is a link.
    const root = await mkdtemp(join(await realpath(tmpdir()), 'kez-test-'));
    _setUserDataOverride(root);
    // The shell stores its files there too, such as the key that encrypts all secrets.
    app.setPath('userData', root);
    setActiveScope();
  });
  afterEach(async () => {
    // Retry, because unfinished background work may still write.
    await rm(userDataRoot(), { recursive: true, force: true, maxRetries: 5 });
    _setUserDataOverride(null);
  });
}
