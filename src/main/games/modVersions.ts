import semver from 'semver';

/** "1.2" is a version here, as "1.2.0" is. */
const read = (version: string | null = '') => {
  const [, numbers = '', rest = ''] = /^\s*v?(\d+(?:\.\d+)*)(.*?)\s*$/.exec(version ?? '') ?? [];
  const [major = '', minor = '0', patch = '0'] = numbers.split('.');
  return semver.parse(`${major}.${minor}.${patch}${rest}`, { loose: true });
};

/** Whether the mod of a pack has to take the place of the one in the game. */
export function packModIsNewer(pack?: string | null, installed?: string | null): boolean {
  const [own, theirs] = [read(pack), read(installed)];
  return own !== null && (theirs === null || semver.gt(own, theirs));
}

/** Null where nobody can tell. */
export function isAtLeast(version: string | null, least: string): boolean | null {
  const found = read(version);
  return found && semver.gte(found, least);
}
