import { kez } from '../../link/kez';
import { profileStore } from '../../link/profileStore';
import { useDataStore } from '../../stores/dataStore';

const MAX_LINES = 5000;

export interface Line {
  /** Counted from 1. */
  n: number;
  text: string;
}

interface Logs {
  /** The newest lines, oldest first. */
  lines: readonly Line[];
  /** How many lines were lost on the way. */
  dropped: number;
}

const NONE: Logs = { lines: [], dropped: 0 };

/** The logs of games since the last one was started. */
export const useLogs = profileStore(NONE);

kez.onLog(({ entries = [], dropped = 0 }) =>
  useLogs.setState((logs) => {
    const last = logs.lines.at(-1)?.n ?? 0;
    const lines = entries.map(({ message }, i) => ({ n: last + i + 1, text: message }));
    return { lines: [...logs.lines, ...lines].slice(-MAX_LINES), dropped: logs.dropped + dropped };
  }),
);

const isAnybodyPlaying = ({ summons }: ReturnType<typeof useDataStore.getState>) =>
  Object.values(summons).some(({ kind }) => kind !== 'error');

useDataStore.subscribe((now, before) => {
  if (isAnybodyPlaying(now) && !isAnybodyPlaying(before)) useLogs.setState(NONE);
});

const TIME = String.raw`^\[\d\d:\d\d:\d\d\.\d{3}\]\s+`;
/** The kinds of lines. The first match counts. */
const KINDS = {
  chat: new RegExp(String.raw`${TIME}\[chat(->|<-)\]`),
  answer: new RegExp(String.raw`${TIME}\[haiku!\]`),
  request: new RegExp(String.raw`${TIME}\[haiku\?\]`),
  error: /\[error\]|^error(:|\b)/i,
  warning: /\[warn\]|^warn\b/i,
};

/** Returns the kind of a line, which sets its colour. */
export const kindOfLine = (text: string): string | undefined =>
  Object.entries(KINDS).find(([, pattern]) => pattern.test(text))?.[0];
