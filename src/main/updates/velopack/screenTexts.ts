import { formatMessage } from '#shared/i18n/format';
import { joinSentences, type UiLanguage } from '#shared/i18n/languages';
import { UPDATE_SCREEN_COPY } from '#shared/i18n/mainTexts';

/** How many seconds an update may still take, as the tool tells it. */
const ETA_BUCKETS = [10, 20, 30, 45, 60, 120];

/** What the update screen says, by the name of the picture that shows it. */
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
