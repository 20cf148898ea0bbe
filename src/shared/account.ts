/** Who is signed in to the hosted service. */
export interface AuthUser {
  id: string;
  /** Empty for an account without an address. */
  email: string;
  emailVerified: boolean;
  createdAt: string;
}

export type AuthState =
  | {
      kind: 'local';
      /** Who was signed in until the service ended it, without their asking. */
      lapsed?: AuthUser;
    }
  | { kind: 'signed_in'; user: AuthUser };

export interface AuthSnapshot {
  state: AuthState;
  /** Whether the open profile is that of the state, and stays. */
  scopeReady: boolean;
  loaded: boolean;
  /** The open profile: an account's id, or "local". */
  scope: string;
}

/** What the hosted service refused. The message is for the user, in English. */
export type Refusal<Code extends string, More = unknown> = {
  ok: false;
  code: Code;
  message: string;
} & More;

export interface SignInArgs {
  email: string;
  password: string;
}

export interface SignUpArgs extends SignInArgs {
  dobYear: number;
  dobMonth: number;
  dobDay: number;
}

export type SignInResult =
  /** The account waits for its mailed code when it needs verification; a new one is on its way. */
  | { ok: true; needsVerification?: true }
  | Refusal<
      | 'region_blocked'
      | 'rate_limited'
      | 'invalid_email'
      | 'invalid_credentials'
      | 'keychain_unavailable'
      | 'network'
    >;

export type SignUpResult =
  | { ok: true; requiresVerification: boolean }
  | Refusal<
      | 'region_blocked'
      | 'under_13'
      | 'weak_password'
      | 'invalid_email'
      | 'keychain_unavailable'
      | 'rate_limited'
      | 'unavailable'
      | 'network'
      | 'cooldown',
      { retryAfterMs?: number }
    >;

export type VerifyCodeResult =
  /** A recovery leads to a new password. */
  | { ok: true; recovery: boolean }
  | Refusal<'invalid_code' | 'rate_limited' | 'keychain_unavailable' | 'network'>;

export type ResendResult =
  { ok: true } | Refusal<'rate_limited' | 'keychain_unavailable' | 'network'>;

export type PasswordResetResult =
  | { ok: true }
  | Refusal<'rate_limited' | 'keychain_unavailable' | 'network'>
  /** The account signs in through this provider alone. */
  | Refusal<'oauth_only', { provider: string }>;

export type UpdatePasswordResult =
  { ok: true } | Refusal<'not_signed_in' | 'weak_password' | 'network'>;

export type DeleteAccountResult = { ok: true } | Refusal<'network' | 'edge_function_error'>;

export type ExportResult = { ok: true; savedPath: string } | Refusal<'cancelled' | 'write_failed'>;

export type GoogleSignInFailure =
  | 'region_blocked'
  | 'port_collision'
  | 'google_rejected'
  | 'network'
  | 'browser_closed'
  | 'timeout'
  | 'user_cancelled'
  | 'keychain_unavailable'
  | 'exchange_failed';

export type GoogleSignInResult =
  { ok: true } | { ok: false; reason: GoogleSignInFailure; message: string };

export type ChatgptLoginFailure =
  | 'region_blocked'
  | 'cancelled'
  | 'denied'
  | 'timeout'
  | 'browser_failed'
  | 'network'
  | 'provider_region'
  | 'sign_in_failed'
  | 'rate_limited'
  | 'linked_elsewhere'
  | 'account_conflict'
  | 'no_email'
  | 'token_rejected'
  | 'not_signed_in'
  | 'unavailable'
  | 'code_expired'
  | 'invalid_code';

/** Why a sign-in with ChatGPT needs a mailed code as well. */
export type EmailCodeReason = 'existing_account' | 'new_device' | 'unverified_email';

type Failed = { ok: false; reason: ChatgptLoginFailure; message: string };

export type ChatgptLoginResult =
  | { ok: true; kind: 'signed_in'; created: boolean; planEnabled: boolean }
  | { ok: true; kind: 'email_code'; emailHint: string; reason: EmailCodeReason }
  | Failed;

export type ChatgptResendResult = { ok: true } | Failed;
export type ChatgptLinkResult = { ok: true; planEnabled: boolean; email: string | null } | Failed;
export type ChatgptUnlinkResult = { ok: true; removed: boolean } | Failed;

export interface ChatgptLoginStatus {
  linked: boolean;
  email: string | null;
  awaitingCode: boolean;
}

/** Whether other players find a companion. */
export type Visibility = 'public' | 'private';

/** What still waits for its upload, by companion too. */
export interface SyncStatus {
  pending: number;
  pendingByUuid: Record<string, 'syncing' | 'failed'>;
  /** What a companion is to be for others, and isn't yet. */
  becoming: Record<string, Visibility>;
}

/** An upload or a deletion that was given up. */
export interface FailedSync {
  kind: 'upsert' | 'delete';
  uuid: string;
  attempts: number;
  lastError?: string;
}
