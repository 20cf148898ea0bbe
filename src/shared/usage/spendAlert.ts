/** An alert that the month's spending has reached the user's limit. */
export interface SpendAlert {
  limitUsd: number;
  spendMonthUsd: number;
}

/** The limit until the user sets one. */
export const DEFAULT_SPEND_ALERT_USD = 10;
