import type { BackseatSource } from '#shared/backseat/session';
import { kez } from '../link/kez';

const BROWSER_TITLE = /\b(chrome|chromium|safari|firefox|edge|opera|brave|arc|vivaldi)\b/i;

/** Returns what can be shared now, without thumbnails; nothing if the system refuses. */
export const currentSources = (): Promise<BackseatSource[]> =>
  kez.backseatSources({ thumbnails: false }).catch(() => []);

/** Returns a game's window by its possible names. Browser pages about the game don't count. */
export function pickHintedSource(
  sources: readonly BackseatSource[],
  windowNames: readonly string[],
): BackseatSource | null {
  if (windowNames.length === 0) return null;
  const windows = sources.filter(({ kind }) => kind === 'window');
  const names = windowNames.map((name) => name.trim().toLowerCase());
  const literal = names.map((name) => name.replace(/\W/g, '\\$&'));
  const hasName = new RegExp(`\\b(${literal.join('|')})\\b`, 'i');
  return (
    windows.find(({ name }) => names.includes(name.trim().toLowerCase())) ??
    windows.find(({ name }) => hasName.test(name) && !BROWSER_TITLE.test(name)) ??
    null
  );
}

interface Reacquired {
  source: BackseatSource;
  match: 'same_id' | 'same_name';
}

/** Finds the source whose picture has ended. Returns "stopped_by_os" if the user has ended it. */
export function pickReacquireSource(
  sources: readonly BackseatSource[],
  lost: Pick<BackseatSource, 'id' | 'name' | 'kind'>,
  platform: string,
): Reacquired | 'stopped_by_os' | null {
  const same = sources.find(({ id }) => id === lost.id);
  // macOS has a control of its own to stop a recording.
  if (same) return platform === 'darwin' ? 'stopped_by_os' : { source: same, match: 'same_id' };
  const alike = sources.find(({ name, kind }) => name === lost.name && kind === lost.kind);
  return lost.name && alike ? { source: alike, match: 'same_name' } : null;
}
