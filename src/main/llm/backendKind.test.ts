import { beforeEach, expect, test } from 'vitest';
import { loadConfig } from '../config/store';
import { freshUserData } from '../profile/freshUserData';
import { setActiveScope } from '../profile/scope';
import {
  applyCloudDefaultForSignIn,
  ensureCloudDefaultForSignedIn,
  getAiBackendKind,
  onAiBackendKindChanged,
  setAiBackendKind,
} from './backendKind';
import { saveApiKey } from './keys';

const SAM = '11111111-1111-4111-8111-111111111111';
const ANA = '22222222-2222-4222-8222-222222222222';

const heard: string[] = [];
onAiBackendKindChanged(() => {
  throw new Error('deaf');
});
onAiBackendKindChanged((kind) => void heard.push(kind));

freshUserData();
beforeEach(() => {
  heard.length = 0;
});

test('signing in switches to the hosted service, unless the user has a key or has chosen', async () => {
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

test('the switch to the hosted service stays in the profile where it began', async () => {
  setActiveScope(SAM);
  const moved = applyCloudDefaultForSignIn();
  setActiveScope(ANA);
  await moved;
  expect(await getAiBackendKind()).toBe('local');
  expect(heard).toEqual([]);
  setActiveScope(SAM);
  expect(await getAiBackendKind()).toBe('cloud-proxy');
});
