import { useEffect, useRef, useState } from 'react';
import type { ChatgptLoginFailure, ChatgptLoginResult, EmailCodeReason } from '#shared/account';
import { t } from '../i18n/lang';
import { kez } from '../link/kez';
import type { CodeStep } from './CodeEntry';
import { chatgptLoginErrorCopy } from './chatgptCopy';

type Phase = 'idle' | 'browser' | 'code' | 'verifying';

const AT_FIRST = {
  phase: 'idle' as Phase,
  code: '',
  error: null as string | null,
  /** Why the last try failed, for the screen to act on; a cancel is no failure. */
  failure: null as ChatgptLoginFailure | null,
  note: null as string | null,
};

/** What a second try may mend: the step in which it happened stays. */
const PASSING: readonly ChatgptLoginFailure[] = ['network', 'rate_limited', 'unavailable'];

/** Signs in to Kez with a ChatGPT account: in the browser, and at times with a mailed code. */
export function useChatgptLogin(onSignedIn?: () => void) {
  const [state, setState] = useState(AT_FIRST);
  const [sent, setSent] = useState({ emailHint: '', reason: null as EmailCodeReason | null });
  const [resending, setResending] = useState(false);
  const asking = useRef(false);
  const phase = useRef(state.phase);
  phase.current = state.phase;
  const change = (changes: Partial<typeof AT_FIRST>) =>
    setState((before) => ({ ...before, ...changes }));

  useEffect(
    () => () => {
      if (phase.current !== 'idle') kez.cancelChatgptLogin().catch(() => {});
    },
    [],
  );

  function take(answer: ChatgptLoginResult): void {
    if (answer.ok && answer.kind === 'signed_in') {
      setState(AT_FIRST);
      onSignedIn?.();
    } else if (answer.ok) {
      setState({ ...AT_FIRST, phase: 'code' });
      setSent(answer);
    } else {
      const { reason } = answer;
      change({
        error: chatgptLoginErrorCopy(reason, t),
        failure: reason === 'cancelled' ? null : reason,
        phase: phaseAfter(reason, phase.current),
        ...(reason === 'invalid_code' && { code: '' }),
      });
    }
  }

  async function ask(
    during: Phase,
    request: () => Promise<ChatgptLoginResult>,
    unanswered: Partial<typeof AT_FIRST>,
  ): Promise<void> {
    if (asking.current) return;
    asking.current = true;
    change({ phase: during, error: null, failure: null, note: null });
    phase.current = during;
    await request()
      .then(take, () => change(unanswered))
      .finally(() => {
        asking.current = false;
      });
  }

  const start = () =>
    ask('browser', kez.signInChatgpt, {
      phase: 'idle',
      error: chatgptLoginErrorCopy('sign_in_failed', t),
    });

  async function submit(candidate = state.code): Promise<void> {
    const digits = candidate.replace(/\D/g, '');
    if (!digits) return;
    await ask('verifying', () => kez.chatgptLoginVerifyCode(digits), {
      phase: 'code',
      error: t("Couldn't check that code. Try again."),
    });
  }

  async function resend(): Promise<void> {
    if (resending) return;
    setResending(true);
    change({ note: null, error: null });
    try {
      const answer = await kez.chatgptLoginResendCode();
      if (answer.ok) {
        change({ note: t('Sent. Give it a minute, and check spam too.') });
      } else {
        change({ error: chatgptLoginErrorCopy(answer.reason, t) });
        if (answer.reason === 'code_expired') change({ phase: 'idle' });
      }
    } catch {
      change({ note: t("Couldn't send a new code. Try again in a moment.") });
    } finally {
      setResending(false);
    }
  }

  function cancel(): void {
    kez.cancelChatgptLogin().catch(() => {});
    setState(AT_FIRST);
  }

  const step: CodeStep = {
    ...state,
    setCode: (code) => change({ code }),
    submitting: state.phase === 'verifying',
    resending,
    submit,
    resend,
  };
  return { ...step, ...sent, phase: state.phase, failure: state.failure, start, cancel };
}

function phaseAfter(reason: ChatgptLoginFailure, phase: Phase): Phase {
  if (reason === 'invalid_code') return 'code';
  if (!PASSING.includes(reason) || phase === 'browser') return 'idle';
  return phase === 'verifying' ? 'code' : phase;
}
