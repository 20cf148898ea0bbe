function setting(name: string, ofBuild: string | undefined): string {
  const value = process.env[name] || ofBuild;
  if (!value) throw new Error(`${name} is not set, and this build brings no address of its own`);
  return value;
}

// Where the hosted services are. A release is built with its addresses; the environment goes first.
export const hostedApiUrl = () => setting('KEZ_API_URL', process.env.KEZ_BUILD_API_URL);
export const hostedBackendUrl = () => setting('KEZ_BACKEND_URL', process.env.KEZ_BUILD_BACKEND_URL);
/** The backend's public key, which only names the project. */
export const hostedBackendKey = () => setting('KEZ_BACKEND_KEY', process.env.KEZ_BUILD_BACKEND_KEY);
/** The product's web site; a development run may have none. */
export const productSiteUrl = () => process.env.KEZ_SITE_URL || process.env.KEZ_BUILD_SITE_URL;
