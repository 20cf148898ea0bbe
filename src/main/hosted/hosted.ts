function setting(name: string, ofBuild: string | undefined): string {
  const value = process.env[name] || ofBuild;
  if (!value) throw new Error(`${name} is not set, and this build brings no address of its own`);
  return value;
}

// Where the hosted services are. A release is built with its addresses; the environment goes first.
export const hostedApiUrl = () => setting('KEZ_API_URL', process.env.KEZ_BUILD_API_URL);
/** The product's web site; a development run may have none. */
export const productSiteUrl = () => process.env.KEZ_SITE_URL || process.env.KEZ_BUILD_SITE_URL;
