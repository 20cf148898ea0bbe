/** One of the last seven days. */
interface UsageDay {
  /** As "2026-12-31". */
  day: string;
  /** 0 for Sunday. */
  weekday: number;
  chatgptReplies: number;
  spendUsd: number;
  /** Of models whose price isn't known. */
  unpricedTokens: number;
}

/** What the user's own accounts, keys and models have answered, and what that may have cost. */
export interface UsageSummary {
  /** Oldest first; the last is today. */
  days: UsageDay[];
  chatgptRepliesWeek: number;
  spendWeekUsd: number;
  unpricedTokensWeek: number;
  tokensWeek: number;
  /** Of the calendar month. */
  spendMonthUsd: number;
  unpricedTokensMonth: number;
  tokensMonth: number;
}

/** The month's spending has passed the amount that the user set. */
export interface SpendAlert {
  limitUsd: number;
  spendMonthUsd: number;
}
