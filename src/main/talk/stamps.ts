const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];
const WEEKDAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];

// Local time in English whatever the system's language: the model reads these.

/** "5 Mar" */
export const dayAndMonth = (date: Date) => `${date.getDate()} ${MONTHS[date.getMonth()]}`;

/** "Tue" */
export const weekday = (date: Date) => WEEKDAYS[date.getDay()];

/** "09:07" */
export const timeOfDay = (date: Date) =>
  [date.getHours(), date.getMinutes()].map((n) => String(n).padStart(2, '0')).join(':');

/** "5 Mar 09:07" */
export function formatChatTimestamp(ts: number): string {
  const date = new Date(ts);
  return `${dayAndMonth(date)} ${timeOfDay(date)}`;
}

/** "5 Mar 2025, 09:07" */
export const formatFullTimestamp = (date: Date) =>
  `${dayAndMonth(date)} ${date.getFullYear()}, ${timeOfDay(date)}`;

/** Notices if the user has travelled: Node otherwise keeps the time zone of the program's start. */
function updateTimeZone(): void {
  // Node reads the system's time zone again after this, even if the variable wasn't set.
  if (!process.env.TZ) delete process.env.TZ;
}

/** "Sat 26 Dec 2026, 09:05" */
export function formatNow(): string {
  updateTimeZone();
  const now = new Date();
  return `${weekday(now)} ${formatFullTimestamp(now)}`;
}

/**
 * Returns a function that formats the times of a conversation in their order. The first time of each
 * year has the year. A stamp mustn't change with its age, because providers cache the prompt.
 */
export function conversationStamps(): (ts: number) => string {
  updateTimeZone();
  let latestYear: number | undefined;
  return (ts) => {
    const date = new Date(ts);
    const isNewYear = date.getFullYear() !== latestYear;
    latestYear = date.getFullYear();
    return isNewYear ? formatFullTimestamp(date) : formatChatTimestamp(ts);
  };
}
