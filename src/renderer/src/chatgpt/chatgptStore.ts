import type {
  ChatgptBlock,
  ChatgptSignInFailure,
  ChatgptSignInOptions,
  ChatgptSignInResult,
  ChatgptStatus,
} from '#shared/chatgpt';
import { follow } from '../link/follow';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';

/** The blocks that interrupt the user. The others are told where they choose what answers. */
const DIALOG_BLOCKS = ['CHATGPT_AUTH_REJECTED', 'CHATGPT_REQUEST_REJECTED'] as const;
type DialogBlock = (typeof DIALOG_BLOCKS)[number];

interface ChatgptState {
  /** Null until it has been read. */
  status: ChatgptStatus | null;
  /** Why the last sign-in failed. */
  signInError: ChatgptSignInFailure | null;
  /** ChatGPT didn't confirm the last sign-out. */
  signOutUnconfirmed: boolean;
  limitDialog: boolean;
  blockDialog: DialogBlock | null;
}

/** The user's ChatGPT accounts, and what has to be said about them. */
export const useChatgptStore = profileStore<ChatgptState>({
  status: null,
  signInError: null,
  signOutUnconfirmed: false,
  limitDialog: false,
  blockDialog: null,
});
const { getState: get, setState: set } = useChatgptStore;

/** Follows the accounts of the open profile until the answer is called. */
export const followChatgpt = () => follow(kez.onChatgptStatus, kez.chatgptStatus, apply);

/** A limit or a block opens its dialog when it comes, not again each time it is told of. */
function apply(status: ChatgptStatus): void {
  const { status: before, limitDialog, blockDialog } = get();
  const block = dialogBlock(status.blockedCode);
  const isNew = block !== dialogBlock(before?.blockedCode ?? null);
  set({
    status,
    limitDialog: status.usageLimited && (limitDialog || !before?.usageLimited),
    blockDialog: isNew ? block : block && blockDialog,
  });
}

const dialogBlock = (code: ChatgptBlock | string | null): DialogBlock | null =>
  DIALOG_BLOCKS.find((block) => block === code) ?? null;

/** Signs in in the browser; null when nobody could be asked. */
export async function signInToChatgpt(
  options?: ChatgptSignInOptions,
): Promise<ChatgptSignInResult | null> {
  set({ signInError: null, signOutUnconfirmed: false });
  try {
    const result = await inProfile(kez.chatgptSignIn(options));
    if (result.ok) apply(result.status);
    else set({ signInError: result.reason });
    return result;
  } catch {
    set({ signInError: 'network' });
    return null;
  }
}

export function cancelChatgptSignIn(): void {
  kez.chatgptCancelSignIn().catch(() => {});
}

export async function signOutOfChatgpt(accountId: string): Promise<void> {
  try {
    const { status, revoked } = await inProfile(kez.chatgptSignOut(accountId));
    apply(status);
    set({ signOutUnconfirmed: !revoked });
  } catch {
    set({ signOutUnconfirmed: true });
  }
}

/** The status stays as it is when the main process can't be asked. */
const take = (answer: Promise<ChatgptStatus>) => inProfile(answer).then(apply, () => {});

/** How the accounts stand, asked for where nobody knows yet; null when that fails. */
export async function knownChatgptStatus(): Promise<ChatgptStatus | null> {
  if (!get().status) await take(kez.chatgptStatus());
  return get().status;
}

export const switchChatgptAccount = (accountId: string) =>
  take(kez.chatgptSwitchAccount(accountId));

export const dismissChatgptWelcome = () => take(kez.chatgptDismissWelcome());

/** Lets the companions try again. */
export function clearChatgptLimit(): Promise<void> {
  closeChatgptDialog();
  return take(kez.chatgptClearLimit());
}

/** Requests wait until the user lets them try again, or until some time has passed. */
export function isChatgptPaused(): boolean {
  const { status } = get();
  return Boolean(status?.usageLimited || status?.blockedCode);
}

export const closeChatgptDialog = () => set({ limitDialog: false, blockDialog: null });

/** Shows what a refused answer is about, if it has a dialog. */
export function openBlockDialog(code: string): void {
  const block = dialogBlock(code);
  if (block) set({ blockDialog: block });
}
