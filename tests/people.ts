import { expect } from 'vitest';
import type { Cloud } from '../dev/cloud/server';
import type { Program } from '../dev/driver/program';

export const sam = { email: 'sam@example.com', password: 'correct horse' };
export const ana = { email: 'ana@example.com', password: 'battery staple' };

/** Adds accounts for Sam and Ana to the cloud. */
export function withAccounts(_userData: string, { accounts }: Cloud): void {
  for (const { email, password } of [sam, ana]) accounts.add(email, password);
}

export const signIn = (kez: Program, who: typeof sam) =>
  kez.page.evaluate((who) => window.kez.signInPassword(who), who);

/** Waits until this account's profile is open. `null` is the profile without an account. */
export async function arrival(kez: Program, email: string | null): Promise<void> {
  const state = email ? { kind: 'signed_in', user: { email } } : { kind: 'local' };
  const snapshot = () => kez.page.evaluate(() => window.kez.authSnapshot());
  await expect.poll(snapshot).toMatchObject({ state, scopeReady: true });
}
