import { createWriteStream } from 'node:fs';
import { mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import { finished } from 'node:stream/promises';
import type { LogBatch, LogEntry } from '#shared/ipc/games/bots';
import { paths } from '../profile/paths';

const FLUSH_INTERVAL_MS = 50;
/** Entries per batch. */
const MAX_BATCH = 100;
/** With more entries waiting, the oldest ones are dropped. */
const HARD_BUFFER_CAP = 1000;
/** Ends a block whose "end" line is missing. */
const BLOCK_LINES = 2000;
const TRUNCATED = '  [truncated]';

const TIME = String.raw`^\[\d\d:\d\d:\d\d\.\d{3}\]\s+`;
const TAG_RE = new RegExp(String.raw`${TIME}(\[[^\]]+\])`);
const SENTINEL_RE = new RegExp(String.raw`${TIME}(\[[^\]]+\])\s+(begin|end)\s*$`);

const levelOf = (line: string): LogEntry['level'] =>
  /\[error\]|^error\b/i.test(line) ? 'error' : /\[warn\]|^warn\b/i.test(line) ? 'warn' : 'info';

const entryOf = (line: string): LogEntry => ({
  timestamp: new Date().toISOString(),
  tag: TAG_RE.exec(line)?.[1] ?? null,
  message: line,
  level: levelOf(line),
});

interface Block extends Omit<LogEntry, 'message'> {
  lines: string[];
}

export interface LogRouter {
  append(line: string): void;
  /** Sends the remaining entries and closes the file. */
  close(): Promise<void>;
}

/**
 * Writes a session's log to its own file, and passes entries on in batches. The lines from "begin"
 * to "end" are one entry.
 */
export async function createLogRouter({
  characterId,
  sendBatch,
}: {
  characterId: string;
  sendBatch: (batch: LogBatch) => void;
}): Promise<LogRouter> {
  const folder = paths.logsDir();
  await mkdir(folder, { recursive: true });
  const time = new Date().toISOString().replace(/[:.]/g, '-');
  const file = createWriteStream(join(folder, `${characterId}-${time}.log`), { flags: 'a' });
  // If the file fails, the log still reaches the window.
  file.on('error', () => {});

  let entries: LogEntry[] = [];
  let dropped = 0;
  let block: Block | null = null;
  let isClosed = false;

  const flush = () => {
    clearTimeout(timer);
    timer = undefined;
    if (entries.length === 0 && dropped === 0) return;
    const batch = { entries, ...(dropped > 0 && { dropped }) };
    entries = [];
    dropped = 0;
    try {
      sendBatch(batch);
    } catch {
      // The window may be closing.
    }
  };
  let timer: ReturnType<typeof setTimeout> | undefined;
  const add = (entry: LogEntry) => {
    if (entries.length >= HARD_BUFFER_CAP) {
      entries.shift();
      dropped++;
    }
    entries.push(entry);
    if (entries.length >= MAX_BATCH) flush();
    // A timeout, so that nothing runs while nothing is logged.
    else timer ??= setTimeout(flush, FLUSH_INTERVAL_MS);
  };
  const endBlock = (isComplete: boolean) => {
    if (!block) return;
    const { lines, ...entry } = block;
    block = null;
    add({ ...entry, message: (isComplete ? lines : [...lines, TRUNCATED]).join('\n') });
  };

  return {
    append(text) {
      const line = text.replace(/\r$/, '');
      if (isClosed || !line) return;
      file.write(`${line}\n`);
      const [, tag, marker] = SENTINEL_RE.exec(line) ?? [];
      if (tag && marker === 'begin') {
        endBlock(false);
        block = { timestamp: new Date().toISOString(), tag, level: 'info', lines: [line] };
      } else if (marker === 'end' && block?.tag === tag) {
        block?.lines.push(line);
        endBlock(true);
      } else if (marker || !block) {
        add(entryOf(line));
      } else {
        block.lines.push(line);
        const level = levelOf(line);
        if (level === 'error' || (level === 'warn' && block.level === 'info')) block.level = level;
        if (block.lines.length >= BLOCK_LINES) endBlock(false);
      }
    },
    async close() {
      if (isClosed) return;
      isClosed = true;
      endBlock(false);
      flush();
      file.end();
      await finished(file).catch(() => {});
    },
  };
}
