import { useEffect, useRef, useState } from 'react';
import type { ExpansionProgress } from '#shared/creation';
import { kez } from '../../link/kez';

export interface Expansion {
  percent: number;
  section: ExpansionProgress['section'] | 'Starting';
}

/** Runs the expansion of a persona, and follows its progress. */
export function useExpansion() {
  const [progress, setProgress] = useState<Expansion | null>(null);
  const request = useRef<string | null>(null);

  useEffect(
    () =>
      kez.onExpansionProgress(({ requestId, fraction, section }) => {
        // Ignore the progress of other screens and of earlier attempts.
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
