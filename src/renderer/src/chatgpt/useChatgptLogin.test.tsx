// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { ChatgptLoginFailure, ChatgptLoginResult } from '#shared/account';
import { testKez } from '../link/testKez';
import { useChatgptLogin } from './useChatgptLogin';

vi.mock('../link/kez', () => import('../link/testKez'));

const refused = (reason: ChatgptLoginFailure) => ({ ok: false, reason, message: '' }) as const;
const mailed: ChatgptLoginResult = {
  ok: true,
  kind: 'email_code',
  emailHint: 's…@example.com',
  reason: 'new_device',
};

test('a sign-in goes through the browser and a mailed code, and each failure can be retried', async () => {
  const onSignedIn = vi.fn();
  const main = testKez({ signInChatgpt: async () => refused('network') });
  const { result, unmount } = renderHook(() => useChatgptLogin({ onSignedIn }));
  const step = (act_: () => unknown) => act(async () => void (await act_()));

  await step(() => result.current.start());
  expect(result.current).toMatchObject({ phase: 'idle', failure: 'network' });

  testKez({
    signInChatgpt: async () => mailed,
    chatgptLoginVerifyCode: async () => refused('invalid_code'),
  });
  await step(() => result.current.start());
  expect(result.current).toMatchObject({ phase: 'code', reason: 'new_device', error: null });

  await step(() => result.current.submit('12 34 56'));
  expect(main.chatgptLoginVerifyCode).toHaveBeenLastCalledWith('123456');
  expect(result.current).toMatchObject({ phase: 'code', code: '', failure: 'invalid_code' });
  testKez({ chatgptLoginVerifyCode: async () => Promise.reject(new Error('too short')) });
  await step(() => result.current.submit('123'));
  expect(result.current.error).toBe("Couldn't check that code. Try again.");

  testKez({ chatgptLoginResendCode: async () => ({ ok: true }) });
  await step(() => result.current.resend());
  expect(result.current.note).toMatch(/^Sent\./);
  testKez({
    chatgptLoginVerifyCode: async () => ({
      ok: true,
      kind: 'signed_in',
      created: false,
      planEnabled: true,
    }),
  });
  await step(() => result.current.submit('654321'));
  expect(result.current).toMatchObject({ phase: 'idle', error: null });
  expect(onSignedIn).toHaveBeenCalledOnce();

  testKez({ signInChatgpt: () => new Promise(() => {}), cancelChatgptLogin: async () => {} });
  await step(() => void result.current.start());
  expect(result.current.phase).toBe('browser');
  unmount();
  expect(main.cancelChatgptLogin).toHaveBeenCalledOnce();
});
