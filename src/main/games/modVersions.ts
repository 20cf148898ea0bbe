import semver from 'semver';

/** Parses a version, also a short one such as "1.2". */
const parseVersion = (version: string | null = '') => {
  const [, numbers = '', rest = ''] = /^\s*v?(\d+(?:\.\d+)*)(.*?)\s*$/.exec(version ?? '') ?? [];
  const [major = '', minor = '0', patch = '0'] = numbers.split('.');
  return semver.parse(`${major}.${minor}.${patch}${rest}`, { loose: true });
};

/** Whether the pack's mod should replace the installed one. */
export function packModIsNewer(pack?: string | null, installed?: string | null): boolean {
  const [next, current] = [parseVersion(pack), parseVersion(installed)];
  return next !== null && (current === null || semver.gt(next, current));
}

/** Returns `null` if the version is unknown. */
export function isAtLeast(version: string | null, minimum: string): boolean | null {
  const parsed = parseVersion(version);
  return parsed && semver.gte(parsed, minimum);
}
