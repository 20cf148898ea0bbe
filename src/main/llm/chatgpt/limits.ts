import type { ChatgptBlock } from '#shared/chatgpt';
import { ChatgptError } from '../../models/chatgpt/errors';

/** After this long, a request may try whether the plan can be used again. */
export const USAGE_LIMIT_PROBE_MS = 15 * 60_000;

const BLOCKED_DETAIL: Readonly<Record<ChatgptBlock, string>> = {
  CHATGPT_NOT_ELIGIBLE: 'ChatGPT plan usage is not available for this account right now',
  CHATGPT_FORBIDDEN: 'ChatGPT plan usage is not available for this account right now',
  CHATGPT_AUTH_REJECTED:
    'ChatGPT did not accept the sign-in. Sign in with ChatGPT again in Playtime',
  CHATGPT_REQUEST_REJECTED: "ChatGPT rejected Kez's request. Try again, or pick another AI option",
};
const isBlock = (code: string): code is ChatgptBlock => code in BLOCKED_DETAIL;

// By account, for as long as the program runs.
const usedUpUntil = new Map<string, number>();
const blocks = new Map<string, ChatgptBlock>();

export const isUsageLimited = (accountId: string): boolean =>
  (usedUpUntil.get(accountId) ?? 0) > Date.now();

export const blockOf = (accountId: string): ChatgptBlock | null => blocks.get(accountId) ?? null;

/** Remembers that an account was refused. Returns whether that is new. */
export function noteRefusal(accountId: string, code: string): boolean {
  if (code === 'CHATGPT_USAGE_LIMIT') {
    if (isUsageLimited(accountId)) return false;
    usedUpUntil.set(accountId, Date.now() + USAGE_LIMIT_PROBE_MS);
    return true;
  }
  if (!isBlock(code) || blocks.get(accountId) === code) return false;
  blocks.set(accountId, code);
  return true;
}

export function forgetRefusals(accountId: string): void {
  usedUpUntil.delete(accountId);
  blocks.delete(accountId);
}

/** Throws if a request of this account would only be refused again. */
export function assertNotRefused(accountId: string): void {
  if (isUsageLimited(accountId)) {
    throw new ChatgptError(
      'CHATGPT_USAGE_LIMIT',
      'ChatGPT plan usage limit reached. Requests are paused; manage usage in ChatGPT settings',
    );
  }
  const code = blockOf(accountId);
  if (code) throw new ChatgptError(code, BLOCKED_DETAIL[code]);
}
