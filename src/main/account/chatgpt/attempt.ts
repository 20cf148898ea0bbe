import type { ChatgptLogin } from '../../llm/chatgpt/authorizeInBrowser';
import { cancelSignIn, discardLogin } from '../../llm/chatgpt/signIn';

interface PendingCode {
  ticket: string;
  login: ChatgptLogin;
}

let attempt = 0;
let pending: PendingCode | undefined;

/**
 * Begins a sign-in and ends any other. Returns a function that tells whether it is still the
 * latest.
 */
export function beginAttempt(): () => boolean {
  const id = ++attempt;
  dropCode();
  return () => id === attempt;
}

export const isLatest = (): (() => boolean) => {
  const id = attempt;
  return () => id === attempt;
};

export function cancelAttempt(): void {
  beginAttempt();
  cancelSignIn();
}

/** The ChatGPT sign-in that waits for a mailed code. */
export const pendingCode = (): PendingCode | undefined => pending;

export function awaitCode(code: PendingCode): void {
  dropCode();
  pending = code;
}

/** Forgets the waiting sign-in without cancelling it, because the caller finishes it. */
export function takeCode(): void {
  pending = undefined;
}

export function dropCode(): void {
  if (pending) void discardLogin(pending.login);
  pending = undefined;
}
