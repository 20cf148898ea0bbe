import { useEffect, useRef, useState } from 'react';
import type { ExpansionProgress } from '#shared/creation';
import { kez } from '../../link/kez';

export interface Expansion {
  percent: number;
  section: ExpansionProgress['section'] | 'Starting';
}

/** Follows how a persona is written out, from the call to its end. */
export function useExpansion() {
  const [progress, setProgress] = useState<Expansion | null>(null);
  const request = useRef<string | null>(null);

  useEffect(
    () =>
      kez.onExpansionProgress(({ requestId, fraction, section }) => {
        // Another screen, or an earlier try, may have asked for one too.
        if (requestId !== request.current) return;
        setProgress({ percent: Math.round(fraction * 100), section });
      }),
    [],
  );

  async function expand<Answer>(work: (expansionRequestId: string) => Promise<Answer>) {
    const id = crypto.randomUUID();
    request.current = id;
    setProgress({ percent: 0, section: 'Starting' });
    try {
      return await work(id);
    } finally {
      request.current = null;
      setProgress(null);
    }
  }
  return { progress, expand };
}
