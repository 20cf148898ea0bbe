import { dayKey, daysBefore, type Ledger, type LedgerDay, monthKey } from './ledger';
import { costUsd, priceFor } from './prices';

/** One of the last seven days. */
export interface UsageDay {
  /** Such as "2026-12-31". */
  day: string;
  /** 0 for Sunday. */
  weekday: number;
  chatgptReplies: number;
  spendUsd: number;
  /** The tokens of models without a known price. */
  unpricedTokens: number;
}

/** The usage of the user's own accounts, keys and models, and its estimated cost. */
export interface UsageSummary {
  /** Oldest first. The last is today. */
  days: UsageDay[];
  chatgptRepliesWeek: number;
  spendWeekUsd: number;
  unpricedTokensWeek: number;
  tokensWeek: number;
  /** For the calendar month. */
  spendMonthUsd: number;
  unpricedTokensMonth: number;
  tokensMonth: number;
}

/** Adds up a day's calls. */
export function tally(day?: LedgerDay) {
  const sum = { replies: 0, spend: 0, unpriced: 0, tokens: 0 };
  for (const [key, bucket] of Object.entries(day?.models ?? {})) {
    const [provider = '', ...model] = key.split('|');
    if (provider === 'chatgpt') {
      sum.replies += bucket.calls;
      continue;
    }
    const tokens = bucket.input + bucket.output + bucket.cacheRead + bucket.cacheWrite;
    const price = priceFor(provider, model.join('|'));
    sum.tokens += tokens;
    if (price) sum.spend += costUsd(bucket, price);
    else sum.unpriced += tokens;
  }
  return sum;
}

export function summarizeUsage(ledger: Ledger, now: Date): UsageSummary {
  const week = [6, 5, 4, 3, 2, 1, 0].map((ago) => {
    const date = daysBefore(now, ago);
    const day = dayKey(date);
    return { day, weekday: date.getDay(), ...tally(ledger.days[day]) };
  });
  const thisMonth = monthKey(now);
  const month = Object.entries(ledger.days)
    .filter(([day]) => day.startsWith(thisMonth))
    .map(([, day]) => tally(day));
  return {
    days: week.map(({ day, weekday, replies, spend, unpriced }) => ({
      day,
      weekday,
      chatgptReplies: replies,
      spendUsd: spend,
      unpricedTokens: unpriced,
    })),
    chatgptRepliesWeek: total(week, 'replies'),
    spendWeekUsd: total(week, 'spend'),
    unpricedTokensWeek: total(week, 'unpriced'),
    tokensWeek: total(week, 'tokens'),
    spendMonthUsd: total(month, 'spend'),
    unpricedTokensMonth: total(month, 'unpriced'),
    tokensMonth: total(month, 'tokens'),
  };
}

type Tally = ReturnType<typeof tally>;

const total = (days: Tally[], what: keyof Tally) => days.reduce((sum, day) => sum + day[what], 0);
