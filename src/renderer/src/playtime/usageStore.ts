import { useEffect } from 'react';
import { EMPTY_LEDGER } from '#shared/usage/ledger';
import { summarizeUsage, type UsageSummary } from '#shared/usage/summary';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';

const REFRESH_MS = 60_000;

interface UsageState {
  /** `null` until loaded. */
  summary: UsageSummary | null;
  /** The last request has failed. */
  failed: boolean;
}

const useUsageStore = profileStore<UsageState>({ summary: null, failed: false });

/** Counts the requests, so that only the newest answer is used. */
let requestCount = 0;

async function loadUsage(): Promise<void> {
  const request = ++requestCount;
  const summary = await inProfile(kez.usageSummary()).catch(() => null);
  if (request !== requestCount) return;
  useUsageStore.setState(summary ? { summary, failed: false } : { failed: true });
}

/** Returns the usage of the user's own accounts and keys; empty until loaded. */
export const useUsage = (): UsageSummary =>
  useUsageStore((state) => state.summary) ?? summarizeUsage(EMPTY_LEDGER, new Date());

/** Tells whether the usage couldn't be loaded, so that its zeros mean nothing. */
export const useUsageUnknown = () => useUsageStore(({ summary, failed }) => failed && !summary);

/** Reloads the usage regularly while the component is mounted. */
export function useFreshUsage(): void {
  useEffect(() => {
    void loadUsage();
    const timer = setInterval(() => void loadUsage(), REFRESH_MS);
    return () => clearInterval(timer);
  }, []);
}
