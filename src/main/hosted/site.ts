import type { Site } from '#shared/ipc/program';
import { hostedApiUrl, productSiteUrl } from './hosted';

/** The addresses of the product's web pages. */
export function productSite(): Site {
  const at = (path: string) => new URL(path, productSiteUrl() || hostedApiUrl());
  return {
    terms: at('/terms.html').href,
    privacy: at('/privacy.html').href,
    copyright: at('/terms.html#dmca').href,
    copyrightAgent: process.env.KEZ_BUILD_COPYRIGHT_AGENT || `dmca@${at('/').hostname}`,
  };
}
