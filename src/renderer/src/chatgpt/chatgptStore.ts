import type {
  ChatgptBlock,
  ChatgptSignInFailure,
  ChatgptSignInOptions,
  ChatgptSignInResult,
  ChatgptStatus,
} from '#shared/chatgpt';
import { userFacingError } from '../errors/userFacingError';
import { follow } from '../link/follow';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';
import { showLateError } from '../stores/useReport';

/** Blocks that open a dialog. The others are shown on the playtime screen. */
const DIALOG_BLOCKS = ['CHATGPT_AUTH_REJECTED', 'CHATGPT_REQUEST_REJECTED'] as const;
type DialogBlock = (typeof DIALOG_BLOCKS)[number];

interface ChatgptState {
  /** `null` until loaded. */
  status: ChatgptStatus | null;
  /** Why the last sign-in failed. */
  signInError: ChatgptSignInFailure | null;
  /** ChatGPT didn't confirm the last sign-out. */
  signOutUnconfirmed: boolean;
  limitDialog: boolean;
  blockDialog: DialogBlock | null;
}

/** The user's ChatGPT accounts and messages about them. */
export const useChatgptStore = profileStore<ChatgptState>({
  status: null,
  signInError: null,
  signOutUnconfirmed: false,
  limitDialog: false,
  blockDialog: null,
});
const { getState: get, setState: set } = useChatgptStore;

/** Follows the accounts of the open profile. Returns a function that stops it. */
export const followChatgpt = () => follow(kez.onChatgptStatus, kez.chatgptStatus, apply);

/** Stores a status. A new limit or block opens its dialog, but only once. */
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

/** Signs in to ChatGPT in the browser; returns `null` if the main process can't be reached. */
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
  } catch (error) {
    // The account is still signed in on this device.
    showFailure(error);
  }
}

const showFailure = (error: unknown) => showLateError(userFacingError(error));

/** Stores the answered status. After a failure, the last one stays. */
const applyAnswer = (answer: Promise<ChatgptStatus>, onFailure: (error: unknown) => void) =>
  inProfile(answer).then(apply, onFailure);

/** Returns the status, and loads it first if necessary; `null` if that fails. */
export async function knownChatgptStatus(): Promise<ChatgptStatus | null> {
  if (!get().status) await applyAnswer(kez.chatgptStatus(), () => {});
  return get().status;
}

export const switchChatgptAccount = (accountId: string) =>
  applyAnswer(kez.chatgptSwitchAccount(accountId), showFailure);

export const dismissChatgptWelcome = () => applyAnswer(kez.chatgptDismissWelcome(), () => {});

/** Lets companions use the plan again after a limit. */
export function clearChatgptLimit(): Promise<void> {
  closeChatgptDialog();
  return applyAnswer(kez.chatgptClearLimit(), showFailure);
}

/** Tells whether requests are paused after a limit or a block. */
export function isChatgptPaused(): boolean {
  const { status } = get();
  return Boolean(status?.usageLimited || status?.blockedCode);
}

export const closeChatgptDialog = () => set({ limitDialog: false, blockDialog: null });

/** Opens the dialog for a refused answer, if there is one. */
export function openBlockDialog(code: string): void {
  const block = dialogBlock(code);
  if (block) set({ blockDialog: block });
}
