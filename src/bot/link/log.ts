import { format } from 'node:util';

/** In UTC, as in the other logs of the console. */
const time = () => new Date().toISOString().slice(11, 23);

/**
 * "[kez/llm] too long" as the program's log shows it: "[12:30:05.250] [kez/llm] [warn] too long". What
 * has many lines stays one entry.
 */
function logLine(said: string, level: 'info' | 'warn' | 'error'): string {
  const [, tag = '[game]', rest = ''] = /^(\[[^\]]+\])?\s*(.*)$/s.exec(said) ?? [];
  const message = level === 'info' ? rest : `[${level}] ${rest}`;
  const head = `[${time()}] ${tag}`;
  return message.includes('\n') ? `${head} begin\n${message}\n${head} end` : `${head} ${message}`;
}

/** Has everything that this process logs, a game's libraries too, come with its time and a tag. */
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
