import semver from 'semver';

type UpdateLevel = 'none' | 'optional' | 'mandatory';
export type ApplyMode = 'now' | 'on-restart';

/** The version that a text means, read generously ("v1.2", "release 4"), or null. */
export function clean(raw: unknown): string | null {
  if (typeof raw !== 'string') return null;
  const version = withoutV(raw);
  return semver.valid(version) ? version : (semver.coerce(raw)?.version ?? null);
}

export function baseDiff(from: string, to: string): 'major' | 'minor' | 'patch' | null {
  const kind = semver.diff(from, to);
  if (kind === null) return null;
  // For a release after its pre-releases, the library tells what it was to the one before them.
  if (semver.parse(from)?.compareMain(to) === 0) return 'patch';
  if (kind.endsWith('major')) return 'major';
  return kind.endsWith('minor') ? 'minor' : 'patch';
}

/** Strict, unlike `clean`: a minimum that somebody mistyped must not force an update. */
export function parseMinSupported(raw: unknown): string | null {
  if (typeof raw !== 'string') return null;
  const version = withoutV(raw.trim());
  return semver.valid(version) ? version : null;
}

const withoutV = (version: string) => version.replace(/^v/i, '');

/** Below the oldest supported version, an optional update is a must. */
export function applyMinSupported(
  level: UpdateLevel,
  current: string,
  minSupported: unknown,
): UpdateLevel {
  const minimum = parseMinSupported(minSupported);
  const running = clean(current);
  if (level !== 'optional' || !minimum || !running) return level;
  return semver.lt(running, minimum) ? 'mandatory' : 'optional';
}

/** What the user has to do with a newer version, by the step that it takes. */
export function deriveLevel(current: unknown, latest: unknown): UpdateLevel {
  const [running, offered] = [clean(current), clean(latest)];
  if (!running || !offered || !semver.gt(offered, running)) return 'none';
  return baseDiff(running, offered) === 'patch' ? 'mandatory' : 'optional';
}

export const normalizeApply = (raw: unknown): ApplyMode => (raw === 'now' ? 'now' : 'on-restart');

/** Patches come unasked, so only their notes are news. */
export const shouldShowWhatsNew = (lastSeen: string | null, current: string): boolean =>
  deriveLevel(lastSeen, current) === 'mandatory';

export const isPrereleaseVersion = (version: string): boolean =>
  semver.prerelease(semver.clean(version) ?? version) !== null;
