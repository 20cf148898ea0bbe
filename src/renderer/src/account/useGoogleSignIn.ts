import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { GoogleSignInFailure } from '#shared/account';
import { kez } from '../link/kez';

interface Failure {
  reason: GoogleSignInFailure;
  message: string;
}

const NO_ANSWER = { ok: false, reason: 'exchange_failed', message: '' } as const;

/** Signs in with Google in the browser, from the moment that this is shown until `onEnd`. */
export function useGoogleSignIn(onEnd: (signedIn: boolean) => void) {
  const [failure, setFailure] = useState<Failure | null>(null);
  const asking = useRef(false);

  async function start(): Promise<void> {
    if (asking.current) return;
    asking.current = true;
    setFailure(null);
    const answer = await kez.signInGoogle().catch(() => NO_ANSWER);
    asking.current = false;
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
