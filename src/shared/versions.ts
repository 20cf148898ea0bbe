import semver from 'semver';

type UpdateLevel = 'none' | 'optional' | 'mandatory';
export type ApplyMode = 'now' | 'on-restart';

/** Returns the version in a text such as "v1.2" or "release 4". `null` if there is none. */
export function clean(raw: unknown): string | null {
  if (typeof raw !== 'string') return null;
  const version = withoutV(raw);
  return semver.valid(version) ? version : (semver.coerce(raw)?.version ?? null);
}

export function baseDiff(from: string, to: string): 'major' | 'minor' | 'patch' | null {
  const kind = semver.diff(from, to);
  if (kind === null) return null;
  // For a release after its pre-release, the library returns the kind of the release itself.
  if (semver.parse(from)?.compareMain(to) === 0) return 'patch';
  if (kind.endsWith('major')) return 'major';
  return kind.endsWith('minor') ? 'minor' : 'patch';
}

/**
 * Returns a valid version. It is stricter than `clean`, so that a typing error can't force an
 * update.
 */
export function parseMinSupported(raw: unknown): string | null {
  if (typeof raw !== 'string') return null;
  const version = withoutV(raw.trim());
  return semver.valid(version) ? version : null;
}

const withoutV = (version: string) => version.replace(/^v/i, '');

/** Makes an optional update mandatory if the running version is no longer supported. */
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

/** Returns how urgent an update is, depending on which part of the version changes. */
export function deriveLevel(current: unknown, latest: unknown): UpdateLevel {
  const [running, offered] = [clean(current), clean(latest)];
  if (!running || !offered || !semver.gt(offered, running)) return 'none';
  return baseDiff(running, offered) === 'patch' ? 'mandatory' : 'optional';
}

export const normalizeApply = (raw: unknown): ApplyMode => (raw === 'now' ? 'now' : 'on-restart');

/**
 * Whether to show the release notes. Patches install by themselves, so their notes are still new to
 * the user.
 */
export const shouldShowWhatsNew = (lastSeen: string | null, current: string): boolean =>
  deriveLevel(lastSeen, current) === 'mandatory';

export const isPrereleaseVersion = (version: string): boolean =>
  semver.prerelease(semver.clean(version) ?? version) !== null;
