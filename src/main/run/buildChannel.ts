/**
 * Works out a build's channel from the tag set during packaging and the prerelease part of its
 * version. The tag is first narrowed to a known channel or '', so a missing or misspelt one can't
 * pass as a release. The resolved channel, or a developer's flag, then decides whether analytics
 * are sent.
 */
export type BuildChannel = 'dev' | 'stable' | 'beta' | 'test';
type BakedChannel = Exclude<BuildChannel, 'dev'> | '';

const CHANNEL_TAG_PREFIX = 'kez-channel=';

/** The channel that was set during packaging, or '' in other builds. */
export const bakedChannel = (): BakedChannel => parseBakedChannel(process.env.KEZ_CHANNEL_TAG);

export function parseBakedChannel(raw: string | undefined): BakedChannel {
  const tag = raw?.trim() ?? '';
  const channel = tag.startsWith(CHANNEL_TAG_PREFIX) ? tag.slice(CHANNEL_TAG_PREFIX.length) : '';
  return channel === 'stable' || channel === 'beta' || channel === 'test' ? channel : '';
}

export function resolveChannel(build: {
  packaged: boolean;
  baked: BakedChannel;
  version: string;
}): BuildChannel {
  if (!build.packaged) return 'dev';
  const pre = prerelease(build.version);
  if (build.baked === 'stable' && pre === '') return 'stable';
  // A stable tag can drop to beta but a beta tag can't rise: "1.2.3-beta.1" is beta under both,
  // "1.2.3" tagged beta is test.
  const mayBeBeta = build.baked === 'stable' || build.baked === 'beta';
  return mayBeBeta && pre.startsWith('beta') ? 'beta' : 'test';
}

/** Returns "beta.1" for "1.2.3-beta.1+5", and '' for a release. */
const prerelease = (version: string): string => /^[^+-]*-([^+]*)/.exec(version)?.[1] ?? '';

/** Whether a development build sends analytics. */
export const devAnalyticsFlag = (env: NodeJS.ProcessEnv): boolean =>
  ['1', 'true'].includes(env.KEZ_ANALYTICS_DEV?.trim().toLowerCase() ?? '');

export const analyticsSendAllowed = (channel: BuildChannel, devFlag: boolean): boolean =>
  devFlag || channel === 'stable' || channel === 'beta';
