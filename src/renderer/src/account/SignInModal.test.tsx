// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { testKez } from '../link/testKez';
import SignInModal from './SignInModal';

vi.mock('../link/kez', () => import('../link/testKez'));
const kez = testKez({ regionStatus: async () => ({ loc: 'US', blocked: false }) });
const onClose = vi.fn();

afterEach(() => {
  cleanup();
  vi.clearAllMocks();
});

async function open(email = ' sam@example.com ', password = 'correct horse') {
  await act(async () =>
    render(<SignInModal framingLabel="share this companion" onClose={onClose} />),
  );
  fireEvent.change(screen.getByLabelText('Email'), { target: { value: email } });
  fireEvent.change(screen.getByLabelText('Password'), { target: { value: password } });
}
const click = (name: string) =>
  act(async () => fireEvent.click(screen.getByRole('button', { name })));

test('the dialog says why to sign in, and closes after the sign-in', async () => {
  kez.signInPassword.mockResolvedValueOnce({ ok: true });
  await open();
  screen.getByText('Sign in to share this companion');
  await click('Sign In');
  expect(kez.signInPassword).toHaveBeenCalledWith({
    email: 'sam@example.com',
    password: 'correct horse',
  });
  expect(onClose).toHaveBeenCalledOnce();
});

test.each([
  {
    why: 'a wrong password',
    answer: {
      ok: false,
      code: 'invalid_credentials',
      message: "Email or password doesn't match. Try again.",
    } as const,
    says: ["Email or password doesn't match. Try again.", /^Signed up with Google or ChatGPT\?/],
  },
  {
    why: 'a blocked region',
    answer: { ok: false, code: 'region_blocked', message: 'Not here.' } as const,
    says: [/^Our servers do not currently support your region\./],
  },
  {
    why: 'an address that waits for its code',
    answer: { ok: true, needsVerification: true } as const,
    says: ['Enter your code', 'sam@example.com'],
  },
])('the dialog explains $why', async ({ answer, says }) => {
  kez.signInPassword.mockResolvedValueOnce(answer);
  await open();
  await click('Sign In');
  for (const text of says) screen.getByText(text);
  expect(onClose).not.toHaveBeenCalled();
});

test('after a refused code, the next one can be typed at once', async () => {
  kez.signInPassword.mockResolvedValueOnce({ ok: true, needsVerification: true });
  kez.verifyEmailCode.mockResolvedValueOnce({ ok: false, code: 'invalid_code', message: 'No.' });
  await open();
  await click('Sign In');
  const first = screen.getByRole('textbox', { name: 'Verification code 1' });
  fireEvent.change(first, { target: { value: '12345' } });
  screen.getByRole('button', { name: 'Verify' }).focus();
  await click('Verify');
  expect(document.activeElement).toBe(first);
});

test('an invalid email address is reported without asking the server', async () => {
  await open('sam@example');
  await click('Sign In');
  screen.getByText("That doesn't look like a valid email address.");
  const wrong = document.querySelectorAll<HTMLInputElement>('[aria-invalid="true"]');
  expect([...wrong].map(({ type }) => type)).toEqual(['email']);
  await click('Forgot your password?');
  screen.getByText('Enter your email above, then tap "Forgot your password?"');
  expect(kez.signInPassword).not.toHaveBeenCalled();
  expect(kez.sendPasswordReset).not.toHaveBeenCalled();
});

test('a new account needs a birthday and the terms, and its password eight characters', async () => {
  await open(undefined, 'short');
  await click('New here? Create an account');
  const submit = screen.getByRole('button', { name: 'Create Account' });
  for (const name of ['Month of birth', 'Day of birth', 'Year of birth']) {
    expect(submit.getAttribute('aria-disabled')).toBe('true');
    const value = name.startsWith('Year') ? '1990' : '2';
    fireEvent.change(screen.getByRole('combobox', { name }), { target: { value } });
  }
  expect(submit.getAttribute('aria-disabled')).toBe('true');
  fireEvent.click(screen.getByRole('checkbox'));
  await click('Create Account');
  screen.getByText('Password must be at least 8 characters.');
});

test('a sign-in with Google that fails can be tried again', async () => {
  kez.signInGoogle
    .mockResolvedValueOnce({ ok: false, reason: 'timeout', message: 'Code expired (60s)' })
    .mockResolvedValueOnce({ ok: true });
  await open();
  await click('Sign in with Google');
  screen.getByText('That took a little too long');
  await click('Try again');
  await waitFor(() => expect(onClose).toHaveBeenCalledOnce());
});

test('a sign-in with ChatGPT may ask for a code', async () => {
  kez.signInChatgpt.mockResolvedValueOnce({
    ok: true,
    kind: 'email_code',
    emailHint: 's…@example.com',
    reason: 'existing_account',
  });
  kez.chatgptLoginVerifyCode
    .mockResolvedValueOnce({ ok: false, reason: 'invalid_code', message: '' })
    .mockResolvedValueOnce({ ok: true, kind: 'signed_in', created: false, planEnabled: false });
  await open();
  await click('Continue with ChatGPT');
  const type = (code: string) =>
    act(async () =>
      fireEvent.change(screen.getByLabelText('Verification code 1'), { target: { value: code } }),
    );
  await type('111111');
  screen.getByText("That code isn't right. Check it and try again.");
  await type('407123');
  expect(kez.chatgptLoginVerifyCode).toHaveBeenLastCalledWith('407123');
  expect(onClose).toHaveBeenCalledOnce();
});
