import type { McInstall } from './installs';

/** The versions that the bot's library supports, oldest first. */
export const supportedVersions: readonly string[] = `
  1.8.8 1.9.4 1.10.2 1.11.2 1.12.2 1.13.2 1.14.4 1.15.2 1.16.5 1.17.1 1.18.2 1.19 1.19.2 1.19.3
  1.19.4 1.20 1.20.1 1.20.2 1.20.4 1.20.6 1.21.1 1.21.3 1.21.4 1.21.5 1.21.6 1.21.8 1.21.9 1.21.11
  26.1`
  .trim()
  .split(/\s+/);

/**
 * Every release since 1.8, oldest first. Releases without a comma between them use the same
 * protocol.
 */
const RELEASES = `
  1.8 1.8.1 1.8.2 1.8.3 1.8.4 1.8.5 1.8.6 1.8.7 1.8.8 1.8.9, 1.9, 1.9.1, 1.9.2, 1.9.3 1.9.4,
  1.10 1.10.1 1.10.2, 1.11, 1.11.1 1.11.2, 1.12, 1.12.1, 1.12.2, 1.13, 1.13.1, 1.13.2,
  1.14, 1.14.1, 1.14.2, 1.14.3, 1.14.4, 1.15, 1.15.1, 1.15.2, 1.16, 1.16.1, 1.16.2, 1.16.3,
  1.16.4 1.16.5, 1.17, 1.17.1, 1.18 1.18.1, 1.18.2, 1.19, 1.19.1 1.19.2, 1.19.3, 1.19.4,
  1.20 1.20.1, 1.20.2, 1.20.3 1.20.4, 1.20.5 1.20.6, 1.21 1.21.1, 1.21.2 1.21.3, 1.21.4, 1.21.5,
  1.21.6, 1.21.7 1.21.8, 1.21.9 1.21.10, 1.21.11, 26.1 26.1.1 26.1.2, 26.2, 26.3`
  .split(',')
  .map((group) => group.trim().split(/\s+/));

/** The first version with Fabric, which the setup needs. */
const FABRIC_MIN_MC = '1.14';

/** Returns a negative number if `a` is older. */
export function compareMcVersions(a: string, b: string): number {
  const [left, right] = [numbersOf(a), numbersOf(b)];
  for (let index = 0; index < Math.max(left.length, right.length); index++) {
    const difference = (left[index] ?? 0) - (right[index] ?? 0);
    if (difference !== 0) return difference;
  }
  return 0;
}

const numbersOf = (version: string) =>
  version.split('.').map((part) => Number.parseInt(part, 10) || 0);

const newestOf = (versions: readonly string[]): string | null =>
  versions.toSorted(compareMcVersions).at(-1) ?? null;

/** The versions that the setup can install, newest first. */
export const installableMcVersions: readonly string[] = supportedVersions
  .filter((version) => compareMcVersions(version, FABRIC_MIN_MC) >= 0)
  .toReversed();

/** The version that the setup installs by default. */
export const MC_RECOMMENDED = installableMcVersions[0] as string;

/** Returns the version to install: the requested one if possible. */
export const selectTargetMcVersion = (requested?: string | null): string =>
  requested && installableMcVersions.includes(requested) ? requested : MC_RECOMMENDED;

/**
 * Returns the version that this install can play without a setup. Of several, it is the one played
 * last, or the newest if that is unknown.
 */
export function mcInstallReadyVersion(install: McInstall): string | null {
  const { compatibility, kez_ready_versions, loader, csl_installed, mc_version } = install;
  if (compatibility !== 'full') return null;
  const isSupported = (version: string) => supportedVersions.includes(version);
  if (kez_ready_versions) return kez_ready_versions.find(isSupported) ?? null;
  if (!(loader === 'fabric' && csl_installed)) return null;
  if (install.fabric_mc_versions) return newestOf(install.fabric_mc_versions.filter(isSupported));
  // An instance of CurseForge has a single version.
  return MC_JOINABLE.find((version) => version === mc_version) ?? null;
}

export interface ReadyInstall {
  install: McInstall;
  version: string;
}

/** Returns the first install that is ready, with the version to play. `null` if there is none. */
export function anyMcInstallReady(installs: readonly McInstall[]): ReadyInstall | null {
  for (const install of installs) {
    const version = mcInstallReadyVersion(install);
    if (version) return { install, version };
  }
  return null;
}

/** The releases that a companion can join, oldest first. */
export const MC_JOINABLE: readonly string[] = RELEASES.filter((group) =>
  group.some((version) => supportedVersions.includes(version)),
).flat();

const MC_NEWEST_JOINABLE = MC_JOINABLE.at(-1) as string;

/** The parameters of texts about versions. */
export const MC_RANGE_VARS = {
  oldest: MC_JOINABLE[0] as string,
  newest: MC_NEWEST_JOINABLE,
  recommended: MC_RECOMMENDED,
} as const;

/** Returns the joinable versions as texts, one for each range without a gap. */
export function mcVersionSpans(
  span: (from: string, to: string) => string = (from, to) => `${from} to ${to}`,
  list: (...versions: string[]) => string = (...versions) => versions.join(', '),
): string[] {
  const stretches: string[][] = [[]];
  for (const version of RELEASES.flat()) {
    if (MC_JOINABLE.includes(version)) stretches.at(-1)?.push(version);
    else stretches.push([]);
  }
  return stretches
    .filter(({ length }) => length > 0)
    .map((versions) =>
      versions.length < 3
        ? list(...versions)
        : span(versions[0] as string, versions.at(-1) as string),
    );
}

/** Whether a world is too new for companions, by the name of its version. */
export function worldTooNewForKez(versionName: string): boolean {
  const version = /\d{1,2}\.\d{1,3}(?:\.\d{1,3})?/.exec(versionName)?.[0];
  return !!version && compareMcVersions(version, MC_NEWEST_JOINABLE) > 0;
}
