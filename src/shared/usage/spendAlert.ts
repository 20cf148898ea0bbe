/** The month's spending has reached the amount that the user set. */
export interface SpendAlert {
  limitUsd: number;
  spendMonthUsd: number;
}

/** Until the user sets an amount. */
export const DEFAULT_SPEND_ALERT_USD = 10;
