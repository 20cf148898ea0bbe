import { useEffect, useRef, useState } from 'react';
import type { Message } from '#shared/i18n/message';
import { msg } from '#shared/i18n/message';
import { kez } from '../../link/kez';

export interface Expansion {
  percent: number;
  /** What is being written. */
  section: Message;
}

/** What the main process may name. */
export const SECTIONS: readonly Message[] = [
  msg('Connecting'),
  msg('Warming up'),
  msg('Core'),
  msg('Voice & samples'),
  msg('How others see you'),
  msg('Values & needs'),
];

/** Follows how a persona is written out, from the call to its end. */
export function useExpansion() {
  const [progress, setProgress] = useState<Expansion | null>(null);
  const request = useRef<string | null>(null);

  useEffect(
    () =>
      kez.onExpansionProgress(({ requestId, fraction, section }) => {
        // Another screen, or an earlier try, may have asked for one too.
        if (requestId !== request.current) return;
        setProgress({ percent: Math.round(fraction * 100), section: section as Message });
      }),
    [],
  );

  async function expand<Answer>(work: (expansionRequestId: string) => Promise<Answer>) {
    const id = crypto.randomUUID();
    request.current = id;
    setProgress({ percent: 0, section: msg('Starting') });
    try {
      return await work(id);
    } finally {
      request.current = null;
      setProgress(null);
    }
  }
  return { progress, expand };
}
