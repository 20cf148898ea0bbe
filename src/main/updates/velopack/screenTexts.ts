import { formatMessage } from '#shared/i18n/format';
import { joinSentences, type UiLanguage } from '#shared/i18n/languages';
import { UPDATE_SCREEN_COPY } from '#shared/i18n/mainTexts';

/** The remaining seconds that the update tool can show. */
const ETA_BUCKETS = [10, 20, 30, 45, 60, 120];

/** Returns the texts of the update screen, by the names of their pictures. */
export function updateScreenTexts(language: UiLanguage): Record<string, string> {
  const copy = UPDATE_SCREEN_COPY[language];
  const { updating, error, longer } = copy;
  const left = (seconds: number) => {
    if (seconds < 60) return formatMessage(copy.secondsLeft, { s: seconds }, language);
    if (seconds === 60) return copy.minuteLeft;
    return formatMessage(copy.minutesLeft, { n: seconds / 60 }, language);
  };
  const etas = ETA_BUCKETS.map((seconds) => [`eta-${seconds}`, left(seconds)]);
  return {
    updating,
    error,
    ...Object.fromEntries(
      [...etas, ['eta-long', longer]].map(([name, text = '']) => [
        name,
        joinSentences(language, updating, text),
      ]),
    ),
  };
}
