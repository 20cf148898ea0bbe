import { useEffect, useRef, useState } from 'react';
import type { ChatgptLoginFailure, ChatgptLoginResult, EmailCodeReason } from '#shared/account';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { chatgptLoginErrorCopy } from './loginTexts';

interface Login {
  /** "browser" while the user signs in there, "code" while they enter a mailed code. */
  phase: 'idle' | 'browser' | 'code' | 'verifying';
  /** The partly hidden address to which the code was sent. */
  emailHint: string;
  reason: EmailCodeReason | null;
  code: string;
  error: string | null;
  /** The code of the error, for components that offer a solution. */
  failure: ChatgptLoginFailure | null;
  note: string | null;
  resending: boolean;
}

const NO_MESSAGES = { error: null, failure: null, note: null };
const IDLE: Login = {
  phase: 'idle',
  emailHint: '',
  reason: null,
  code: '',
  resending: false,
  ...NO_MESSAGES,
};

/** After these errors, the user can try again at the same point. */
const TEMPORARY: readonly ChatgptLoginFailure[] = ['network', 'rate_limited', 'unavailable'];

function phaseAfter(failure: ChatgptLoginFailure, phase: Login['phase']): Login['phase'] {
  if (failure === 'invalid_code') return 'code';
  if (!TEMPORARY.includes(failure) || phase === 'browser') return 'idle';
  return phase === 'verifying' ? 'code' : phase;
}

/** Signs in to Kez with ChatGPT in the browser, sometimes with a mailed code too. */
export function useChatgptLogin({ onSignedIn }: { onSignedIn?: () => void } = {}) {
  const t = useT();
  const [login, setLogin] = useState(IDLE);
  const change = (changes: Partial<Login>) => setLogin((now) => ({ ...now, ...changes }));
  const isAsking = useRef(false);

  const isOpen = useRef(false);
  isOpen.current = login.phase !== 'idle';
  useEffect(
    () => () => {
      if (isOpen.current) kez.cancelChatgptLogin().catch(() => {});
    },
    [],
  );

  const fail = (failure: ChatgptLoginFailure) =>
    setLogin((now) => ({
      ...now,
      phase: phaseAfter(failure, now.phase),
      code: failure === 'invalid_code' ? '' : now.code,
      error: chatgptLoginErrorCopy(failure, t),
      failure: failure === 'cancelled' ? null : failure,
    }));

  const handleResult = (result: ChatgptLoginResult) => {
    if (!result.ok) return fail(result.reason);
    if (result.kind === 'signed_in') {
      change({ phase: 'idle', code: '', ...NO_MESSAGES });
      onSignedIn?.();
    } else {
      const { emailHint, reason } = result;
      change({ phase: 'code', code: '', emailHint, reason, ...NO_MESSAGES });
    }
  };

  /** Sends one request at a time, and ignores others until it is answered. */
  const ask = async (
    phase: Login['phase'],
    request: () => Promise<ChatgptLoginResult>,
    onLost: () => void,
  ) => {
    if (isAsking.current) return;
    isAsking.current = true;
    change({ phase, ...NO_MESSAGES });
    await request()
      .then(handleResult, onLost)
      .finally(() => {
        isAsking.current = false;
      });
  };

  return {
    ...login,
    setCode: (code: string) => change({ code }),

    start: () => ask('browser', kez.signInChatgpt, () => fail('sign_in_failed')),

    async submit(candidate = login.code) {
      const digits = candidate.replace(/\D/g, '');
      if (!digits) return;
      await ask(
        'verifying',
        () => kez.chatgptLoginVerifyCode(digits),
        () => change({ phase: 'code', error: t("Couldn't check that code. Try again.") }),
      );
    },

    async resend() {
      if (login.resending) return;
      change({ resending: true, note: null, error: null });
      try {
        const result = await kez.chatgptLoginResendCode();
        if (result.ok) change({ note: t('Sent. Give it a minute, and check spam too.') });
        else {
          change({ error: chatgptLoginErrorCopy(result.reason, t) });
          if (result.reason === 'code_expired') change({ phase: 'idle' });
        }
      } catch {
        change({ note: t("Couldn't send a new code. Try again in a moment.") });
      }
      change({ resending: false });
    },

    cancel() {
      kez.cancelChatgptLogin().catch(() => {});
      change({ phase: 'idle', code: '', ...NO_MESSAGES });
    },
  };
}
