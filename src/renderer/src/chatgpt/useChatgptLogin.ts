import { useEffect, useRef, useState } from 'react';
import type { ChatgptLoginFailure, ChatgptLoginResult, EmailCodeReason } from '#shared/account';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { chatgptLoginErrorCopy } from './loginTexts';

interface Login {
  /** The user is in the browser, or types a mailed code, which is then checked. */
  phase: 'idle' | 'browser' | 'code' | 'verifying';
  /** Where the code went, as far as it may be shown. */
  emailHint: string;
  reason: EmailCodeReason | null;
  code: string;
  error: string | null;
  /** What the error is about, for whoever has more to offer than its text. */
  failure: ChatgptLoginFailure | null;
  note: string | null;
  resending: boolean;
}

const QUIET = { error: null, failure: null, note: null };
const FIRST: Login = {
  phase: 'idle',
  emailHint: '',
  reason: null,
  code: '',
  resending: false,
  ...QUIET,
};

/** After these the user can go on where they were. */
const PASSING: readonly ChatgptLoginFailure[] = ['network', 'rate_limited', 'unavailable'];

function phaseAfter(failure: ChatgptLoginFailure, phase: Login['phase']): Login['phase'] {
  if (failure === 'invalid_code') return 'code';
  if (!PASSING.includes(failure) || phase === 'browser') return 'idle';
  return phase === 'verifying' ? 'code' : phase;
}

/** Signs in to Kez with ChatGPT: in the browser, and at times with a mailed code as well. */
export function useChatgptLogin({ onSignedIn }: { onSignedIn?: () => void } = {}) {
  const t = useT();
  const [login, setLogin] = useState(FIRST);
  const change = (changes: Partial<Login>) => setLogin((now) => ({ ...now, ...changes }));
  const asking = useRef(false);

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

  const take = (result: ChatgptLoginResult) => {
    if (!result.ok) return fail(result.reason);
    if (result.kind === 'signed_in') {
      change({ phase: 'idle', code: '', ...QUIET });
      onSignedIn?.();
    } else {
      const { emailHint, reason } = result;
      change({ phase: 'code', code: '', emailHint, reason, ...QUIET });
    }
  };

  /** One question at a time: while it waits for an answer, another press does nothing. */
  const ask = async (
    phase: Login['phase'],
    question: () => Promise<ChatgptLoginResult>,
    lost: () => void,
  ) => {
    if (asking.current) return;
    asking.current = true;
    change({ phase, ...QUIET });
    await question()
      .then(take, lost)
      .finally(() => {
        asking.current = false;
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
      change({ phase: 'idle', code: '', ...QUIET });
    },
  };
}
