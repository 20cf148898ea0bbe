import { app, safeStorage } from 'electron';
import { beforeEach, expect, test, vi } from 'vitest';
import { logger } from '../app/log';
import { loadConfig } from '../config/store';
import { freshUserData } from '../profile/freshUserData';
import { setActiveScope, userDataRoot } from '../profile/scope';
import {
  applyCloudDefaultForSignIn,
  clearApiKey,
  ensureCloudDefaultForSignedIn,
  getAiBackendKind,
  hasApiKey,
  loadApiKey,
  onAiBackendKindChanged,
  saveApiKey,
  setAiBackendKind,
} from './keys';

const SAM = '11111111-1111-4111-8111-111111111111';
const ANA = '22222222-2222-4222-8222-222222222222';

const heard: string[] = [];
onAiBackendKindChanged(() => {
  throw new Error('deaf');
});
onAiBackendKindChanged((kind) => void heard.push(kind));

freshUserData();
beforeEach(() => {
  app.setPath('userData', userDataRoot());
  vi.spyOn(logger, 'warn').mockReturnValue();
  heard.length = 0;
});

test('a key belongs to one profile, and is never replaced by nothing', async () => {
  await expect(loadApiKey()).rejects.toThrow(/^LOCAL_NO_API_KEY/);
  await clearApiKey();
  await saveApiKey('sk-1');
  const lost = vi.spyOn(safeStorage, 'isEncryptionAvailable').mockReturnValue(false);
  await expect(saveApiKey('sk-2')).rejects.toThrow('KEYCHAIN_UNAVAILABLE');
  lost.mockRestore();
  expect(await loadApiKey()).toBe('sk-1');
  setActiveScope(SAM);
  expect(await hasApiKey()).toBe(false);
});

test('who signs in moves to the hosted service, unless they have a key or chose', async () => {
  await ensureCloudDefaultForSignedIn();
  expect(await getAiBackendKind()).toBe('local');

  setActiveScope(SAM);
  await ensureCloudDefaultForSignedIn();
  await applyCloudDefaultForSignIn();
  expect(heard).toEqual(['cloud-proxy']);
  expect(await loadConfig()).toMatchObject({
    ai_backend_kind: 'cloud-proxy',
    ai_backend_kind_source: 'default',
  });
  await setAiBackendKind('local');
  await applyCloudDefaultForSignIn();
  expect(await getAiBackendKind()).toBe('local');

  setActiveScope(ANA);
  await saveApiKey('sk-1');
  await applyCloudDefaultForSignIn();
  expect(await getAiBackendKind()).toBe('local');
  expect(heard).toEqual(['cloud-proxy', 'local']);
});

test('the move stays in the profile that it began in', async () => {
  setActiveScope(SAM);
  const moved = applyCloudDefaultForSignIn();
  setActiveScope(ANA);
  await moved;
  expect(await getAiBackendKind()).toBe('local');
  expect(heard).toEqual([]);
  setActiveScope(SAM);
  expect(await getAiBackendKind()).toBe('cloud-proxy');
});
