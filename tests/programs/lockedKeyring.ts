import { existsSync } from 'node:fs';
import { homedir } from 'node:os';
import { join } from 'node:path';
import { safeStorage } from 'electron';

// Kez, on a system whose keyring is locked while the file `locked` exists.
const isAvailable = safeStorage.isAsyncEncryptionAvailable;
safeStorage.isAsyncEncryptionAvailable = async () =>
  !existsSync(join(homedir(), 'locked')) && isAvailable();
await import('../../src/main/app/index');
