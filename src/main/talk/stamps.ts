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

/** "Sat 26 Dec 2026, 09:05" */
export function formatNow(): string {
  const now = new Date();
  return `${weekday(now)} ${dayAndMonth(now)} ${now.getFullYear()}, ${timeOfDay(now)}`;
}
