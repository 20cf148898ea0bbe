import type { ChatgptLogin } from '../../llm/chatgpt/browserTrip';
import { cancelSignIn, discardLogin } from '../../llm/chatgpt/signIn';

interface PendingCode {
  ticket: string;
  login: ChatgptLogin;
}

let attempt = 0;
let pending: PendingCode | undefined;

/** Begins a sign-in in the place of any other. The answer tells whether it still is the latest. */
export function beginAttempt(): () => boolean {
  const own = ++attempt;
  dropCode();
  return () => own === attempt;
}

export const isLatest = (): (() => boolean) => {
  const own = attempt;
  return () => own === attempt;
};

export function cancelAttempt(): void {
  beginAttempt();
  cancelSignIn();
}

/** The ChatGPT account that waits for a mailed code. */
export const pendingCode = (): PendingCode | undefined => pending;

export function awaitCode(code: PendingCode): void {
  dropCode();
  pending = code;
}

/** Takes the account from those that wait, to go on with it. */
export function takeCode(): void {
  pending = undefined;
}

export function dropCode(): void {
  if (pending) void discardLogin(pending.login);
  pending = undefined;
}
