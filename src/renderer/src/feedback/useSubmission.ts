import { useState } from 'react';
import type { Message } from '#shared/i18n/message';
import { useT } from '../i18n/lang';
import { useReport } from '../stores/useReport';

interface Failures {
  /** Texts by the error codes of the hosted service's client. */
  [code: string]: Message;
  /** The text for all other errors. */
  unsent: Message;
}

/** Sends a text to the team, and keeps the progress and any error. */
export function useSubmission(failures: Failures) {
  const t = useT();
  const [phase, setPhase] = useState<'writing' | 'sending' | 'sent'>('writing');
  const [error, setError] = useState<string | null>(null);
  const report = useReport(setError);

  async function submit(
    sending: Promise<{ ok: true } | { ok: false; code: string }>,
  ): Promise<boolean> {
    setError(null);
    setPhase('sending');
    const answer = await sending.catch(() => ({ ok: false as const, code: 'unsent' }));
    if (!answer.ok) report(t(failures[answer.code] ?? failures.unsent));
    setPhase(answer.ok ? 'sent' : 'writing');
    return answer.ok;
  }
  return { phase, error, submit };
}
