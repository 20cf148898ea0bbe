import { format } from 'node:util';

/** Returns the time in UTC, as in the program's logs. */
const time = () => new Date().toISOString().slice(11, 23);

/**
 * Formats "[kez/llm] too long" as "[12:30:05.250] [kez/llm] [warn] too long". A text of several
 * lines stays one entry.
 */
function logLine(text: string, level: 'info' | 'warn' | 'error'): string {
  const [, tag = '[game]', rest = ''] = /^(\[[^\]]+\])?\s*(.*)$/s.exec(text) ?? [];
  const message = level === 'info' ? rest : `[${level}] ${rest}`;
  const head = `[${time()}] ${tag}`;
  return message.includes('\n') ? `${head} begin\n${message}\n${head} end` : `${head} ${message}`;
}

/** Adds a time and a tag to everything that this process logs. */
export function stampLogs(): void {
  const { log, error } = console;
  const stamped =
    (print: typeof log, level: Parameters<typeof logLine>[1]) =>
    (...words: unknown[]) =>
      print(logLine(format(...words), level));
  console.log = console.info = console.debug = stamped(log, 'info');
  console.warn = stamped(error, 'warn');
  console.error = stamped(error, 'error');
}
