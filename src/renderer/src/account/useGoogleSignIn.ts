import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { GoogleSignInFailure } from '#shared/account';
import { kez } from '../link/kez';

interface Failure {
  reason: GoogleSignInFailure;
  message: string;
}

const NO_ANSWER = { ok: false, reason: 'exchange_failed', message: '' } as const;

/** Opens the sign-in with Google in the browser at once, and calls `onEnd` when it is over. */
export function useGoogleSignIn(onEnd: (signedIn: boolean) => void) {
  const [failure, setFailure] = useState<Failure | null>(null);
  const isAsking = useRef(false);

  async function start(): Promise<void> {
    if (isAsking.current) return;
    isAsking.current = true;
    setFailure(null);
    const answer = await kez.signInGoogle().catch(() => NO_ANSWER);
    isAsking.current = false;
    if (answer.ok || answer.reason === 'user_cancelled') onEnd(answer.ok);
    else setFailure(answer);
  }

  async function cancel(): Promise<void> {
    await kez.cancelGoogle().catch(() => {});
    onEnd(false);
  }

  const startAtOnce = useEffectEvent(start);
  useEffect(() => void startAtOnce(), []);

  return { failure, start, cancel };
}
