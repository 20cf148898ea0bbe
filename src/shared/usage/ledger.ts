import { isRecord } from '../json';
import type { TokenCounts } from './prices';
import { positive } from './tokenCounts';

/** A model's usage on one day. */
interface Bucket extends TokenCounts {
  calls: number;
}

export interface LedgerDay {
  /** By provider and model, such as "openai|gpt-5-mini". */
  models: Readonly<Record<string, Bucket>>;
}

/** The usage of the user's own accounts, keys and models, by day such as "2026-12-31". */
export interface Ledger {
  v: 1;
  days: Readonly<Record<string, LedgerDay>>;
}

export const EMPTY_LEDGER: Ledger = { v: 1, days: {} };

/** Not counting today. */
const LEDGER_KEEP_DAYS = 62;

const two = (value: number) => String(value).padStart(2, '0');

/** Returns the local month, such as "2026-12". */
export const monthKey = (date: Date): string =>
  `${String(date.getFullYear()).padStart(4, '0')}-${two(date.getMonth() + 1)}`;

export const dayKey = (date: Date): string => `${monthKey(date)}-${two(date.getDate())}`;

/** Returns noon of an earlier day, so that daylight saving can't change the date. */
export const daysBefore = (date: Date, days: number): Date =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() - days, 12);

interface LedgerEntry {
  provider: string;
  model: string;
  tokens: TokenCounts;
}

/** Returns the ledger with another call, and without old days. */
export function addUsage(ledger: Ledger, entry: LedgerEntry, now: Date): Ledger {
  const { provider, model, tokens } = entry;
  const today = dayKey(now);
  const oldest = dayKey(daysBefore(now, LEDGER_KEEP_DAYS));
  const models = ledger.days[today]?.models ?? {};
  const key = `${provider}|${model}`;
  const before = models[key];
  const bucket: Bucket = {
    calls: (before?.calls ?? 0) + 1,
    input: (before?.input ?? 0) + tokens.input,
    output: (before?.output ?? 0) + tokens.output,
    cacheRead: (before?.cacheRead ?? 0) + tokens.cacheRead,
    cacheWrite: (before?.cacheWrite ?? 0) + tokens.cacheWrite,
    searches: (before?.searches ?? 0) + tokens.searches,
  };
  const kept = Object.entries(ledger.days).filter(([day]) => day >= oldest);
  return {
    v: 1,
    days: { ...Object.fromEntries(kept), [today]: { models: { ...models, [key]: bucket } } },
  };
}

/** Returns the valid parts of a stored ledger. */
export function parseLedger(raw: unknown): Ledger {
  if (!isRecord(raw) || !isRecord(raw.days)) return EMPTY_LEDGER;
  const days = Object.entries(raw.days).flatMap(([day, stored]) => {
    if (!/^\d{4}-\d{2}-\d{2}$/.test(day) || !isRecord(stored) || !isRecord(stored.models))
      return [];
    const models = Object.entries(stored.models).flatMap(([model, bucket]) =>
      isRecord(bucket) ? [[model, parseBucket(bucket)]] : [],
    );
    return [[day, { models: Object.fromEntries(models) }]];
  });
  return { v: 1, days: Object.fromEntries(days) };
}

const parseBucket = (stored: Record<string, unknown>): Bucket => ({
  calls: positive(stored.calls),
  input: positive(stored.input),
  output: positive(stored.output),
  cacheRead: positive(stored.cacheRead),
  cacheWrite: positive(stored.cacheWrite),
  searches: positive(stored.searches),
});
