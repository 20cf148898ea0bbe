import { formatMessage } from '#shared/i18n/format';
import type { UiLanguage } from '#shared/i18n/languages';
import type { HELPER_COPY } from '#shared/i18n/mainTexts';
import { clamp } from '#shared/numbers';

type HelperCopy = (typeof HELPER_COPY)['en'];

const DEFAULT_INSTALL_SECONDS = 100;
const MIN_ESTIMATE_SECONDS = 45;
const MAX_ESTIMATE_SECONDS = 300;
/** Ignore shorter and longer installations in the estimate. */
const VALID_SECONDS = [10, 1800] as const;
/** The bar stops here until the installation is complete. */
const CURVE_CAP = 0.97;
/** How long the bar takes to fill up to the share of the download. */
const OPENING_FILL_SEC = 0.5;

/** The progress that the window shows, by second. */
export interface ProgressPlan {
  estimateSec: number;
  startShare: number;
  openingFillSec: number;
  curve: [second: number, share: number][];
  /** Each text, and the second when it appears. */
  status: [second: number, text: string][];
}

/** Estimates the duration from the last installations. */
export function estimateInstallSeconds(history: readonly number[] = []): number {
  const [shortest, longest] = VALID_SECONDS;
  const last = history
    .filter((seconds) => seconds >= shortest && seconds <= longest)
    .slice(-3)
    .sort((a, b) => a - b);
  const [low, high] = [last[(last.length - 1) >> 1], last[last.length >> 1]];
  if (low === undefined || high === undefined) return DEFAULT_INSTALL_SECONDS;
  return Math.round(clamp((low + high) / 2, MIN_ESTIMATE_SECONDS, MAX_ESTIMATE_SECONDS));
}

/** Returns the progress after `t` of about `estimate` seconds, beginning with `start`. */
export function progressAt(t: number, estimate: number, start: number): number {
  const from = clamp(start, 0, 0.9);
  if (t <= 0) return from;
  const approach = 1 - Math.exp(-t / estimate / 0.9);
  const share =
    from > 0
      ? from + (1 - from) * 0.98 * approach
      : // Without a download, start faster, so that the bar moves at once.
        0.12 * (1 - Math.exp(-t / 3)) + 0.86 * approach;
  return Math.min(CURVE_CAP, share);
}

export function statusAt(
  t: number,
  estimate: number,
  copy: HelperCopy,
  language: UiLanguage,
): string {
  const left = estimate - t;
  if (left >= 90) {
    return formatMessage(copy.minutes, { n: Math.max(2, Math.round(left / 60)) }, language);
  }
  if (left >= 45) return copy.oneMinute;
  if (left >= 12) return copy.underMinute;
  if (left >= 0) return copy.seconds;
  return -left <= Math.max(20, estimate / 4) ? copy.almost : copy.longer;
}

export function buildPlan(
  estimateSec: number,
  copy: HelperCopy,
  startShare: number,
  language: UiLanguage,
): ProgressPlan {
  const seconds = Array.from({ length: Math.ceil(estimateSec * 4) + 1 }, (_, second) => second);
  const texts = seconds.map((second) => statusAt(second, estimateSec, copy, language));
  return {
    estimateSec,
    startShare,
    openingFillSec: startShare > 0 ? OPENING_FILL_SEC : 0,
    curve: seconds.map((second) => [
      second,
      Number(progressAt(second, estimateSec, startShare).toFixed(4)),
    ]),
    status: seconds.flatMap((second) =>
      texts[second] === texts[second - 1] ? [] : [[second, texts[second] ?? '']],
    ),
  };
}
