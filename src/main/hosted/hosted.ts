function setting(name: string, buildValue: string | undefined): string {
  const value = process.env[name] || buildValue;
  if (!value) throw new Error(`${name} is not set, and this build brings no address of its own`);
  return value;
}

// The addresses of the hosted services. Environment variables replace those of the build.
export const hostedApiUrl = () => setting('KEZ_API_URL', process.env.KEZ_BUILD_API_URL);
/** The backend of accounts. Without an address, requests go through the hosted API. */
export const backendUrl = () =>
  process.env.KEZ_BACKEND_URL || process.env.KEZ_BUILD_BACKEND_URL || `${hostedApiUrl()}/supabase`;
/** The origin that pages may load pictures from, or '' if the build has no backend. */
export function backendOrigin(): string {
  try {
    return new URL(backendUrl()).origin;
  } catch {
    return '';
  }
}
/** The public key of the backend. It grants no access by itself. */
export const backendKey = () =>
  process.env.KEZ_BACKEND_KEY || process.env.KEZ_BUILD_BACKEND_KEY || 'kez-by-proxy';
/** The server to try first for large downloads, if any. */
export const downloadMirrorUrl = () =>
  process.env.KEZ_MIRROR_URL || process.env.KEZ_BUILD_MIRROR_URL;
/** The product's website. A development run may have none. */
export const productSiteUrl = () => process.env.KEZ_SITE_URL || process.env.KEZ_BUILD_SITE_URL;
/** A second server for the program's releases, if any. Each version has its own folder. */
export const releasesUrl = () => process.env.KEZ_RELEASES_URL || process.env.KEZ_BUILD_RELEASES_URL;
