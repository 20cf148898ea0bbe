import { useRef, useState } from 'react';
import { userFacingError } from '../errors/userFacingError';
import { t } from '../i18n/lang';
import { kez } from '../link/kez';
import { setPasswordRecovery } from '../stores/authStore';
import type { CodeStep } from './CodeEntry';

/** Returns the state of entering the code that was mailed to `email`. */
export function useEmailCode(email: string | null, onVerified?: () => void) {
  const [code, setCode] = useState('');
  const [error, setError] = useState<string | null>(null);
  const [note, setNote] = useState<string | null>(null);
  const [submitting, setSubmitting] = useState(false);
  const [resending, setResending] = useState(false);
  /** The last digit and the button may both submit before the next render. */
  const isChecking = useRef(false);

  const clearMessages = () => {
    setError(null);
    setNote(null);
  };

  async function submit(candidate = code): Promise<void> {
    const digits = candidate.replace(/\D/g, '');
    if (!email || !digits || isChecking.current) return;
    isChecking.current = true;
    clearMessages();
    setSubmitting(true);
    try {
      const answer = await kez.verifyEmailCode({ email, code: digits });
      if (!answer.ok) {
        setError(userFacingError(answer.message));
        if (answer.code === 'invalid_code') setCode('');
      } else if (answer.recovery) {
        setPasswordRecovery(true);
      } else {
        onVerified?.();
      }
    } catch (failure) {
      setError(userFacingError(failure, t("Couldn't check that code. Try again.")));
    } finally {
      isChecking.current = false;
      setSubmitting(false);
    }
  }

  async function resend(): Promise<void> {
    if (!email || resending) return;
    clearMessages();
    setResending(true);
    try {
      const answer = await kez.resendVerification({ email });
      setNote(
        answer.ok
          ? t('Sent. Give it a minute, and check spam too.')
          : userFacingError(answer.message),
      );
    } catch {
      setNote(t("Couldn't send a new code. Try again in a moment."));
    } finally {
      setResending(false);
    }
  }

  const reset = () => {
    setCode('');
    clearMessages();
  };

  return {
    code,
    setCode,
    error,
    note,
    submitting,
    resending,
    submit,
    resend,
    reset,
  } satisfies CodeStep & {
    reset: () => void;
  };
}
