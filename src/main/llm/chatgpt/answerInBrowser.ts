import { shell } from 'electron';
import { vi } from 'vitest';
// biome-ignore lint/style/noRestrictedImports: only tests use this file
import type { Consent } from '../../../../dev/cloud/openaiIssuer';
// biome-ignore lint/style/noRestrictedImports: only tests use this file
import type { Cloud } from '../../../../dev/cloud/server';

/** Answers each sign-in as a user at the browser would. */
export const answerInBrowser = (cloud: Cloud, consent?: Consent) =>
  vi.spyOn(shell, 'openExternal').mockImplementation(async (url) => {
    await cloud.openaiIssuer.consent(url, consent);
  });
