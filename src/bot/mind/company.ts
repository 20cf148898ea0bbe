import { callName } from '../../main/talk/ownName';

/** How long each companion waits for the one before her to answer. */
const TURN_MS = 2500;

/** The companions in a game. Decides who answers the player first. */
export class Company {
  names: readonly string[] = [];
  /** The companion who spoke last. */
  private latest: string | undefined;

  constructor(private readonly herself: string) {}

  noteSpeaker(name: string): void {
    this.latest = name;
  }

  /** Returns how long she leaves the player's line to others. `undefined` if it isn't for her. */
  waitFor(line: string): number | undefined {
    const { herself, names, latest } = this;
    if (calls(line, herself) || names.length === 0) return 0;
    if (names.some((name) => calls(line, name))) return undefined;
    // The companion who spoke last answers first.
    const order = [latest, ...[herself, ...names].sort()].filter(
      (name, i, all) => name && all.indexOf(name) === i,
    );
    return order.indexOf(herself) * TURN_MS;
  }
}

export function calls(line: string, name: string): boolean {
  const called = callName(name).toLowerCase();
  if (!called) return false;
  // Skip "Jo" in "enjoy". Other scripts may have no spaces between words.
  return line
    .toLowerCase()
    .split(called)
    .some((after, i, all) => i > 0 && !/[a-z]$/.test(all[i - 1] ?? '') && !/^[a-z]/.test(after));
}
