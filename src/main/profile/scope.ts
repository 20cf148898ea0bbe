import { join } from 'node:path';
import { app } from 'electron';

/** The scope while no account is signed in. Every other scope is the UUID of an account. */
export const SCOPE_LOCAL = 'local';
export const SCOPE_UUID_RE = /^[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}$/i;

let rootOverride: string | null = null;
let activeScope: string = SCOPE_LOCAL;

/** The folder for all data of the program. */
export const userDataRoot = () => rootOverride ?? app.getPath('userData');

/** Only for tests. */
export function _setUserDataOverride(path: string | null): void {
  rootOverride = path;
}

export const getActiveScope = () => activeScope;

/** The account of the open profile, or `null` for the local profile. */
export const currentUserId = () => accountOf(activeScope);

/** The account id of a scope, or `null` for the scope without an account. */
export const accountOf = (scope: string) => (scope === SCOPE_LOCAL ? null : scope);

export function setActiveScope(scopeId?: string | null): void {
  const scope = canonicalScope(scopeId ?? SCOPE_LOCAL);
  if (scope === null) {
    throw new Error(`Invalid profile scope id (expected UUID or 'local'): ${scopeId}`);
  }
  activeScope = scope;
}

export const profileRootDir = () => profileRootFor(activeScope);

/** The folder of one profile, for work that may continue after a switch of accounts. */
export function profileRootFor(scopeId: string): string {
  const scope = canonicalScope(scopeId);
  if (scope === null) throw new Error(`Invalid profile scope id: ${scopeId}`);
  return join(userDataRoot(), 'profiles', scope);
}

function canonicalScope(scopeId: string): string | null {
  if (scopeId === SCOPE_LOCAL) return SCOPE_LOCAL;
  return SCOPE_UUID_RE.test(scopeId) ? scopeId.toLowerCase() : null;
}
