function setting(name: string, ofBuild: string | undefined): string {
  const value = process.env[name] || ofBuild;
  if (!value) throw new Error(`${name} is not set, and this build brings no address of its own`);
  return value;
}

// Where the hosted services are. A release is built with its addresses; the environment goes first.
export const hostedApiUrl = () => setting('KEZ_API_URL', process.env.KEZ_BUILD_API_URL);
/** The backend of accounts; the hosted API passes requests on to it where a build has no address. */
export const backendUrl = () =>
  process.env.KEZ_BACKEND_URL || process.env.KEZ_BUILD_BACKEND_URL || `${hostedApiUrl()}/supabase`;
/** Where pages may load pictures from; nowhere, in a build that knows no backend. */
export function backendOrigin(): string {
  try {
    return new URL(backendUrl()).origin;
  } catch {
    return '';
  }
}
/** The key that every copy of the program shows the backend; it opens nothing by itself. */
export const backendKey = () =>
  process.env.KEZ_BACKEND_KEY || process.env.KEZ_BUILD_BACKEND_KEY || 'kez-by-proxy';
/** Where large downloads are tried first, if anywhere. */
export const downloadMirrorUrl = () =>
  process.env.KEZ_MIRROR_URL || process.env.KEZ_BUILD_MIRROR_URL;
/** The product's web site; a development run may have none. */
export const productSiteUrl = () => process.env.KEZ_SITE_URL || process.env.KEZ_BUILD_SITE_URL;
/** Where the program's releases lie as well, each in a folder of its version, if anywhere. */
export const releasesUrl = () => process.env.KEZ_RELEASES_URL || process.env.KEZ_BUILD_RELEASES_URL;
