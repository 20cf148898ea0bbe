/** A ChatGPT account that the user has signed in with, now or before. */
export interface ChatgptAccount {
  id: string;
  email: string | null;
  /** Tells accounts apart that share an address, or have none. */
  label: string;
  signedIn: boolean;
  /** Whether the companions may use what the account's plan includes. */
  planEnabled: boolean;
}

/** What an account's plan offers. */
export interface ChatgptModel {
  slug: string;
  display_name: string;
  reasoning_levels: string[];
  default_reasoning_level: string | null;
  /** Null when the service doesn't tell. */
  accepts_images: boolean | null;
}

/** Refusals that last until the user does something about them. */
export type ChatgptBlock =
  | 'CHATGPT_NOT_ELIGIBLE'
  | 'CHATGPT_FORBIDDEN'
  | 'CHATGPT_AUTH_REJECTED'
  | 'CHATGPT_REQUEST_REJECTED';

/** Everything that the interface knows of the user's ChatGPT accounts. */
export interface ChatgptStatus {
  accounts: ChatgptAccount[];
  activeId: string | null;
  /** A sign-in is open in the browser. */
  signingIn: boolean;
  /** The active account has used up what its plan includes; requests pause for a while. */
  usageLimited: boolean;
  blockedCode: ChatgptBlock | null;
  welcomeSeen: boolean;
  /** Those of the active account; empty until they have been asked for. */
  models: ChatgptModel[];
}

/** Whether the companions can answer on the active account. */
export function chatgptReady(status: ChatgptStatus | null): boolean {
  const active = activeChatgptAccount(status);
  return Boolean(active?.signedIn && active.planEnabled);
}

export const activeChatgptAccount = (status: ChatgptStatus | null): ChatgptAccount | undefined =>
  status?.accounts.find(({ id }) => id === status.activeId);

/** Where ChatGPT shows what is left of a plan, and when there will be more. */
export const CHATGPT_USAGE_URL = 'https://chatgpt.com/settings/usage';

export type ChatgptSignInFailure =
  | 'port_unavailable'
  | 'browser_failed'
  | 'timeout'
  | 'cancelled'
  | 'state_mismatch'
  | 'registration_incomplete'
  | 'client_mismatch'
  | 'denied'
  | 'region_unsupported'
  | 'exchange_failed'
  | 'network'
  | 'id_token_invalid'
  | 'account_mismatch'
  | 'keychain_unavailable';

export type ChatgptSignInResult =
  | { ok: true; status: ChatgptStatus; planEnabled: boolean }
  | { ok: false; reason: ChatgptSignInFailure; message?: string };

export interface ChatgptSignInOptions {
  /** The account to sign in again; null for another one. */
  accountId?: string | null;
  /** Ask again for leave to use the plan. */
  enablePlan?: boolean;
}
