import { useEffect } from 'react';
import { EMPTY_LEDGER } from '#shared/usage/ledger';
import { summarizeUsage, type UsageSummary } from '#shared/usage/summary';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';

const REFRESH_MS = 60_000;

interface UsageState {
  /** Null until it has been read. */
  summary: UsageSummary | null;
  /** The last question went unanswered. */
  failed: boolean;
}

const useUsageStore = profileStore<UsageState>({ summary: null, failed: false });

/** Counts the questions: only the newest has a say. */
let asked = 0;

async function loadUsage(): Promise<void> {
  const question = ++asked;
  const summary = await inProfile(kez.usageSummary()).catch(() => null);
  if (question !== asked) return;
  useUsageStore.setState(summary ? { summary, failed: false } : { failed: true });
}

/** What the user's own accounts and keys have used; nothing, until that is known. */
export const useUsage = (): UsageSummary =>
  useUsageStore((state) => state.summary) ?? summarizeUsage(EMPTY_LEDGER, new Date());

/** Whether nothing of it could be read, so that its zeros mean nothing. */
export const useUsageUnknown = () => useUsageStore(({ summary, failed }) => failed && !summary);

/** Keeps it fresh while a screen shows it. */
export function useFreshUsage(): void {
  useEffect(() => {
    void loadUsage();
    const timer = setInterval(() => void loadUsage(), REFRESH_MS);
    return () => clearInterval(timer);
  }, []);
}
