import { existsSync } from 'node:fs';
import { homedir } from 'node:os';
import { join } from 'node:path';
import { safeStorage } from 'electron';

// Kez on a system whose keyring is locked for as long as this file is there.
const isAvailable = safeStorage.isAsyncEncryptionAvailable;
safeStorage.isAsyncEncryptionAvailable = async () =>
  !existsSync(join(homedir(), 'locked')) && isAvailable();
await import('../../src/main/app/index');
