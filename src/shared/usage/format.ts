export const formatUsd = (amount: number): string =>
  amount > 0 && amount < 0.01 ? '<$0.01' : `$${amount.toFixed(2)}`;

/** As "999", "1.5k", "15k" or "2.5M". */
export function formatTokens(count: number): string {
  if (Math.round(count) < 1000) return String(Math.round(count));
  const thousands = count / 1000;
  if (Math.round(thousands) >= 1000) return `${(thousands / 1000).toFixed(1)}M`;
  return `${thousands.toFixed(thousands < 9.95 ? 1 : 0)}k`;
}
