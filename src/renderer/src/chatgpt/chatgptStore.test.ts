// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import type { ChatgptStatus } from '#shared/chatgpt';
import { testKez } from '../link/testKez';
import { useLateError } from '../stores/useReport';
import {
  clearChatgptLimit,
  closeChatgptDialog,
  followChatgpt,
  openBlockDialog,
  signInToChatgpt,
  signOutOfChatgpt,
  switchChatgptAccount,
  useChatgptStore,
} from './chatgptStore';

vi.mock('../link/kez', () => import('../link/testKez'));

const status: ChatgptStatus = {
  accounts: [],
  activeId: null,
  signingIn: false,
  usageLimited: false,
  blockedCode: null,
  welcomeSeen: true,
  models: [],
};

test('a usage limit or a block opens its dialog once, until it is lifted', async () => {
  const main = testKez({
    chatgptStatus: async () => status,
    chatgptClearLimit: async () => status,
  });
  const push = (changes: Partial<ChatgptStatus>) =>
    main.push('onChatgptStatus', { ...status, ...changes });
  const shown = () => {
    const { limitDialog, blockDialog } = useChatgptStore.getState();
    return limitDialog ? 'limit' : blockDialog;
  };
  followChatgpt();
  push({ usageLimited: true });
  expect(shown()).toBe('limit');
  closeChatgptDialog();
  push({ usageLimited: true });
  expect(shown()).toBeNull();
  push({});
  push({ usageLimited: true });
  expect(shown()).toBe('limit');
  const cleared = clearChatgptLimit();
  expect(shown()).toBeNull();
  await cleared;

  push({ blockedCode: 'CHATGPT_FORBIDDEN' });
  expect(shown()).toBeNull();
  push({ blockedCode: 'CHATGPT_AUTH_REJECTED' });
  expect(shown()).toBe('CHATGPT_AUTH_REJECTED');
  closeChatgptDialog();
  openBlockDialog('CHATGPT_FORBIDDEN');
  expect(shown()).toBeNull();
  openBlockDialog('CHATGPT_AUTH_REJECTED');
  expect(shown()).toBe('CHATGPT_AUTH_REJECTED');
  push({});
  expect(shown()).toBeNull();
});

test('the reason for a failed sign-in shows until the next one begins', async () => {
  testKez({ chatgptSignIn: async () => ({ ok: false, reason: 'denied' }) });
  await signInToChatgpt();
  expect(useChatgptStore.getState().signInError).toBe('denied');
  testKez({ chatgptSignIn: async () => ({ ok: true, status, planEnabled: true }) });
  await signInToChatgpt();
  expect(useChatgptStore.getState().signInError).toBeNull();
});

test.each([
  ['switch the account', 'chatgptSwitchAccount', () => switchChatgptAccount('sam')],
  ['clear the limit', 'chatgptClearLimit', clearChatgptLimit],
  ['sign out', 'chatgptSignOut', () => signOutOfChatgpt('sam')],
] as const)('the user learns that Kez couldn’t %s', async (_, request, change) => {
  useLateError.setState(null);
  testKez({
    [request]: async () => {
      throw new Error('ENOSPC: no space left on device, write');
    },
  });
  await change();
  expect(useLateError.getState()).toContain('disk is full');
  expect(useChatgptStore.getState().signOutUnconfirmed).toBe(false);
});
